import type { Icon } from '@/components/zrview-ui/libs/icons'
import type { Tone } from '@/components/zrview-ui/libs/look'

export interface MenuEntry<Counter extends string = never> {
  text: string
  icon: Icon
  open: () => unknown
  /** The counter on its badge. */
  badge?: Counter
  /** Draws the icon in colour on a soft ground. */
  tone?: Tone
}
