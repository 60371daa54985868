// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import ZrPills from './zr-pills.vue'

const options = [
  { value: 0, label: '全部' },
  { value: 1, label: '破损' },
  { value: 2, label: '错发', disabled: true },
]

test.each([
  [1, 0, [[0]]],
  [undefined, 1, [[1]]],
  [0, 0, undefined],
  [0, 2, undefined],
  [[1], 0, [[[1, 0]]]],
  [[1, 0], 0, [[[1]]]],
])('with %j chosen, a tap on pill %i reports %j', async (modelValue, tapped, reported) => {
  const pills = mount(ZrPills, { props: { modelValue, options } })
  await pills.findAll('button')[tapped]!.trigger('click')
  expect(pills.emitted('update:modelValue')).toEqual(reported)
})
