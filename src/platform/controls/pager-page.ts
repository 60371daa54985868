import { SwipeItem } from 'vant'
import { defineComponent, h, type PropType, type VNodeChild } from 'vue'

/**
 * The pager draws itself anew at every movement of the finger. A page that gets the same properties each time isn't
 * drawn with it.
 */
export const PagerPage = defineComponent({
  name: 'PagerPage',
  props: {
    index: { type: Number, required: true },
    content: { type: Function as PropType<(scope: { index: number }) => VNodeChild>, required: true },
  },
  setup: (props) => () =>
    h(SwipeItem, { class: 'ph-pager__page' }, { default: () => props.content({ index: props.index }) }),
})
