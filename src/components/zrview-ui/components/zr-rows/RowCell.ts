import { defineComponent, h, shallowRef, type FunctionalComponent, type PropType, type Slot } from 'vue'
import { onRenderError } from '@/platform'

/** A component of its own, since none hears the faults of its own drawing. */
const Content: FunctionalComponent<{ draw?: Slot; item: unknown; index: number }> = ({ draw, item, index }) =>
  draw?.({ item, index })
Content.props = ['draw', 'item', 'index']

/** One row. When it can't be drawn a note stands in its place, until another record comes for it. */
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
