import { SwipeItem } from 'vant'
import { defineComponent, h, type PropType, type VNodeChild } from 'vue'

/** Whether the finger lies on a row that scrolls sideways: the stroke is the row's then, not the pager's. */
function isInRow({ target, currentTarget }: TouchEvent): boolean {
  for (let box = target as Element | null; box && box !== currentTarget; box = box.parentElement)
    if (box.scrollWidth > box.clientWidth && /auto|scroll/.test(getComputedStyle(box).overflowX)) return true
  return false
}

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
  setup(props) {
    let inRow = false
    const listeners = {
      onTouchstartPassive: (event: TouchEvent) => void (inRow = isInRow(event)),
      onTouchmovePassive: (event: TouchEvent) => void (inRow && event.stopPropagation()),
    }
    return () =>
      h(
        SwipeItem,
        { class: 'ph-pager__page', ...listeners },
        { default: () => props.content({ index: props.index }) },
      )
  },
})
