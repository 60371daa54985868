import { defineComponent, h, type PropType, type Slot } from 'vue'
import type { Paging } from '@/composables/paging'
import RowCell from './RowCell'

/**
 * One line of the grid: as many rows as there are columns. It reads its rows from `paging` by itself, so a changed row
 * redraws only its own line, and scrolling redraws no line that is already drawn.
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
      // With a key, another row at the same index gets a new component, without the pictures and state of the former row.
      cells.push(h(RowCell, { key: keyOf(item, index), item, index, draw }))
    }
    return h('div', { class: ['zr-rows__line', columns > 1 && 'zr-rows__line--grid'] }, cells)
  },
})
