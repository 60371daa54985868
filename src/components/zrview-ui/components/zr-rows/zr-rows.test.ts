// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { defineComponent, h, type VNodeChild } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import { takeConsoleErrors } from '@/testing/app'
import { openPart } from '@/testing/part'
import ZrList from '../zr-list/zr-list.vue'
import ZrRows from './zr-rows.vue'

interface Row {
  id?: number
  name: string
}

/**
 * The rows are served as one complete page, so the total equals their number and they come from a
 * real paged list.
 */
const openRows = (rows: Row[], cell: (item: Row) => VNodeChild) =>
  openPart(() => usePagedList(null, async () => ({ rows, total: rows.length })), {
    draw: (list) =>
      h(
        ZrList<Row>,
        { source: list },
        {
          content: () => h(ZrRows<Row>, { columns: 2 }, { default: ({ item }: { item: Row }) => cell(item) }),
        },
      ),
  })

const Name = defineComponent((props: { item: Row }) => () => h('b', props.item.name.trim()), {
  props: { item: { type: Object, required: true } },
})
const BROKEN = '这条数据暂时无法显示'

// The two cases fail at different moments: the first while the slot itself runs, the second later,
// when the component `Name` renders what the slot returned.
test.each<[string, (item: Row) => VNodeChild]>([
  ['in the slot', (item) => h('p', [item.name.trim(), '买'])],
  ['in a component inside', (item) => h('p', [h(Name, { item }), '买'])],
])('a row that throws an error %s is replaced by a note until it gets a sound record', async (_, cell) => {
  // The cast hides the null from the type checker; `trim` on it throws for the middle row, while
  // its neighbours must stay intact.
  const rows = ['一', null, '三'].map((name, id) => ({ id, name }) as Row)
  const { app, part: list } = await openRows(rows, cell)
  expect(app.texts('.zr-rows__line > *')).toEqual(['一买', BROKEN, '三买'])
  expect(takeConsoleErrors().join()).toContain('trim')
  // The record is replaced in place without a reload, so the note has to give way to the slot's
  // content by reactivity alone.
  list.rows[1] = { id: 1, name: '二' }
  await app.settle()
  expect(app.texts('.zr-rows__line > *')).toEqual(['一买', '二买', '三买'])
})

test('rows without the field `id` are drawn, with one warning', async () => {
  const { app } = await openRows([{ name: '一' }, { name: '二' }], ({ name }) => h('p', name))
  expect(app.texts('.zr-rows p')).toEqual(['一', '二'])
  // Both rows lack an id, yet the list must hold exactly one message.
  expect(takeConsoleErrors()).toEqual([expect.stringContaining('row-key')])
})
