import { defineComponent, type PropType, type Slot } from 'vue'

/**
 * Draws the content of a `zr-list`. While the user pulls the list down, the control around redraws its slot at every
 * movement of the finger; a component without slots of its own isn't redrawn with it.
 */
export default defineComponent({
  props: { draw: { type: Function as PropType<Slot>, default: undefined } },
  setup: (props) => () => props.draw?.(),
})
