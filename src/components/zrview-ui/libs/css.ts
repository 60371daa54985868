import type { CSSProperties } from 'vue'

export type CustomStyle = CSSProperties | string

/** Converts a size to CSS: a plain number means px, and rpx are 1/750 of the screen's width. */
export function cssSize(size: string | number): string {
  const text = String(size).trim()
  if (/^-?\d*\.?\d+$/.test(text)) return `${text}px`
  return text.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
}

/** Converts the rpx in a style that the parent has set. */
export function cssStyle(style: CustomStyle | undefined): CustomStyle | undefined {
  if (!style) return undefined
  if (typeof style === 'string') return cssSize(style)
  return Object.fromEntries(
    Object.entries(style).map(([name, value]) => [name, typeof value === 'string' ? cssSize(value) : value]),
  )
}

/**
 * The CSS classes for a component's properties: `zr-name--value` for each property in `fixed`, and `zr-name--property`
 * for each property in `switches` that is true.
 */
export const bem = (
  props: Readonly<Record<string, unknown>>,
  name: string,
  fixed: readonly string[],
  switches: readonly string[] = [],
): string[] => [
  ...fixed.map((key) => `zr-${name}--${String(props[key])}`),
  ...switches.filter((key) => props[key]).map((key) => `zr-${name}--${key}`),
]
