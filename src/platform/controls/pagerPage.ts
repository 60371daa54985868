import { SwipeItem } from 'vant'
import { defineComponent, h, type PropType, type VNodeChild } from 'vue'

/** Whether the touch is on a row that scrolls sideways. A swipe then scrolls the row, not the pager. */
function isOnScrollingRow({ target, currentTarget }: TouchEvent): boolean {
  for (let box = target as Element | null; box && box !== currentTarget; box = box.parentElement)
    if (box.scrollWidth > box.clientWidth && /auto|scroll/.test(getComputedStyle(box).overflowX)) return true
  return false
}

/** The pager renders again at every movement of the finger. As a component with unchanged properties, its page doesn't. */
export const PagerPage = defineComponent({
  name: 'PagerPage',
  props: {
    index: { type: Number, required: true },
    content: { type: Function as PropType<(scope: { index: number }) => VNodeChild>, required: true },
  },
  setup(props) {
    let onRow = false
    const listeners = {
      onTouchstartPassive: (event: TouchEvent) => void (onRow = isOnScrollingRow(event)),
      onTouchmovePassive: (event: TouchEvent) => void (onRow && event.stopPropagation()),
    }
    return () =>
      h(
        SwipeItem,
        { class: 'ph-pager__page', ...listeners },
        { default: () => props.content({ index: props.index }) },
      )
  },
})
