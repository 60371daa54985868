import type { CSSProperties } from 'vue'

/** A colour by its meaning: 'main' is the app's red, 'primary' the blue of links, and 'info' a neutral grey. */
export type Tone = 'main' | 'primary' | 'success' | 'warning' | 'error' | 'info'

/** A style for an element around `zr-row`s: all their labels get this width, in characters. */
export const labelWidthStyle = (characters: number | undefined): CSSProperties | undefined =>
  characters ? { '--label-width': `${characters}em` } : undefined

/** The properties of tabs above a list: `<zr-tabs v-bind="listTabs()">`. `item` adds to the style of each tab. */
export const listTabs = (item?: CSSProperties) => ({
  tabItemStyle: { height: '44px', ...item },
  activeColor: 'var(--color-main)',
  inactiveColor: 'var(--color-text)',
  activeFontSize: 'var(--font-base)',
  inactiveFontSize: 'var(--font-base)',
  lineColor: 'var(--color-main)',
  lineHeight: '3px',
})
