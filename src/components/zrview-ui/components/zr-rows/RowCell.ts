import { defineComponent, h, shallowRef, type FunctionalComponent, type PropType, type Slot } from 'vue'
import { onRenderError } from '@/platform'

/** A separate component, since `onRenderError` reports only the errors of components inside. */
const Content: FunctionalComponent<{ draw?: Slot; item: unknown; index: number }> = ({ draw, item, index }) =>
  draw?.({ item, index })
Content.props = ['draw', 'item', 'index']

/** One row of the list. If drawing it throws an error, a note replaces it until the row gets another record. */
export default defineComponent({
  props: {
    item: { type: null as unknown as PropType<unknown>, required: true },
    index: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, default: undefined },
  },
  setup(props) {
    const broken = shallowRef<{ item: unknown }>()
    onRenderError(() => (broken.value = { item: props.item }))
    return () =>
      broken.value && broken.value.item === props.item
        ? h('div', { class: 'zr-rows__broken' }, '这条数据暂时无法显示')
        : h(Content, { ...props })
  },
})
