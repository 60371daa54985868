import type { CSSProperties } from 'vue'

/** A colour by its meaning: offer or chosen, information, good, careful, wrong, neutral. */
export type Tone = 'main' | 'primary' | 'success' | 'warning' | 'error' | 'info'

/** Gives all rows inside a box one label width, counted in characters. */
export const labelWidthStyle = (characters: number | undefined): CSSProperties | undefined =>
  characters ? { '--label-width': `${characters}em` } : undefined

/** The look of tabs above a list: `<zr-tabs v-bind="listTabs()">`. */
export const listTabs = (item?: CSSProperties) => ({
  tabItemStyle: { height: '44px', ...item },
  activeColor: 'var(--color-main)',
  inactiveColor: 'var(--color-text)',
  activeFontSize: 'var(--font-base)',
  inactiveFontSize: 'var(--font-base)',
  lineColor: 'var(--color-main)',
  lineHeight: '3px',
})
