import type { CSSProperties } from 'vue'

export type CustomStyle = CSSProperties | string

/** A size as style sheets take it: a bare number means px, "rpx" is 1/750 of the screen's width. */
export function cssSize(size: string | number): string {
  const text = String(size).trim()
  if (/^-?\d*\.?\d+$/.test(text)) return `${text}px`
  return text.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
}

/** An owner's style, which may be written in rpx. */
export function cssStyle(style: CustomStyle | undefined): CustomStyle | undefined {
  if (!style) return undefined
  if (typeof style === 'string') return cssSize(style)
  return Object.fromEntries(
    Object.entries(style).map(([name, value]) => [name, typeof value === 'string' ? cssSize(value) : value]),
  )
}

/**
 * The classes of a kit component from its own properties: one for the value of each of `fixed`, one for each of
 * `switches` that is on.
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

/** Lets the first tap through and drops those that follow within `ms()` of it. */
export function throttled(ms: () => number): () => boolean {
  let last = -Infinity
  return () => {
    const now = performance.now()
    if (now - last < ms()) return false
    last = now
    return true
  }
}
