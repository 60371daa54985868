import { defineComponent, type PropType, type Slot } from 'vue'

/**
 * Draws the list's own slot as a component without slots: the pull-down control redraws what lies in it at every
 * movement of the finger, and this stays as it is.
 */
export default defineComponent({
  props: { draw: { type: Function as PropType<Slot>, default: undefined } },
  setup: (props) => () => props.draw?.(),
})
