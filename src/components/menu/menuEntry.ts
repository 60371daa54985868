import type { Icon } from '@/components/zrview-ui/libs/icons'
import type { Tone } from '@/components/zrview-ui/libs/look'

export interface MenuEntry<Counter extends string = never> {
  text: string
  icon: Icon
  open: () => unknown
  /** Which of the grid's `counts` is shown on the entry's badge. */
  badge?: Counter
  /** Draws the icon in this colour, on a light background of the same colour. */
  tone?: Tone
}
