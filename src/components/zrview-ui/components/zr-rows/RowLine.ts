import { defineComponent, Fragment, h, type PropType, type Slot } from 'vue'
import type { Paging } from '../../libs/paging'

/**
 * One line of cells. It reads its rows itself, so that scrolling draws only the lines that come into sight, and a
 * changed row draws only its own line.
 */
export default defineComponent({
  props: {
    line: { type: Number, required: true },
    columns: { type: Number, required: true },
    paging: { type: Object as PropType<Paging<unknown>>, required: true },
    rowKey: { type: String, required: true },
    draw: { type: Function as PropType<Slot>, default: undefined },
  },
  setup: (props) => () => {
    const { line, columns, paging, rowKey, draw } = props
    const cells = []
    for (let index = line * columns; index < (line + 1) * columns && index < paging.rows.length; index++) {
      const item = paging.rows[index]
      // Another row in this place is another cell: pictures and inner states don't stay behind.
      const key = (item as Record<string, PropertyKey | undefined> | null)?.[rowKey] ?? index
      cells.push(h(Fragment, { key }, draw?.({ item, index })))
    }
    return h('div', { class: ['zr-rows__line', columns > 1 && 'zr-rows__line--grid'] }, cells)
  },
})
