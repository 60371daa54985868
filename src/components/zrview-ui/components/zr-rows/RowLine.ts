import { defineComponent, h, type PropType, type Slot } from 'vue'
import type { Paging } from '@/composables/paging'
import RowCell from './RowCell'

/**
 * One line of cells. It reads its rows itself, so that scrolling draws only the lines that come into sight, and a
 * changed row draws only its own line.
 */
export default defineComponent({
  props: {
    line: { type: Number, required: true },
    columns: { type: Number, required: true },
    paging: { type: Object as PropType<Paging<unknown>>, required: true },
    keyOf: { type: Function as PropType<(item: unknown, index: number) => PropertyKey>, required: true },
    draw: { type: Function as PropType<Slot>, default: undefined },
  },
  setup: (props) => () => {
    const { line, columns, paging, keyOf, draw } = props
    const cells = []
    for (let index = line * columns; index < (line + 1) * columns && index < paging.rows.length; index++) {
      const item = paging.rows[index]
      // Another row in this place is another cell: pictures and inner states don't stay behind.
      cells.push(h(RowCell, { key: keyOf(item, index), item, index, draw }))
    }
    return h('div', { class: ['zr-rows__line', columns > 1 && 'zr-rows__line--grid'] }, cells)
  },
})
