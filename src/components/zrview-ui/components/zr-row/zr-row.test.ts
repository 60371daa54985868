// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { utils } from '@/common/utils'
import ZrRow from './zr-row.vue'

test.each([
  [{ value: '2026', copy: '已复制' }, [['2026', '已复制']], 0],
  [{ value: '中通', copy: true, copyText: 'ZT1' }, [['ZT1', undefined]], 0],
  [{ value: null, copy: true }, [], 1],
  [{ value: '2026' }, [], 1],
])('a tap on %j copies %j and reaches the card %i times', async (props, copied, reached) => {
  const copy = vi.spyOn(utils, 'copy').mockReset().mockReturnValue()
  const onClick = vi.fn()
  const card = mount(() => h('div', { onClick }, h(ZrRow, props)))
  await card.get('.zr-row').trigger('click')
  expect(copy.mock.calls).toEqual(copied)
  expect(onClick).toHaveBeenCalledTimes(reached)
})

test.each([
  [0, '0'],
  ['', '请选择'],
  [null, '请选择'],
])('the value %j reads %j', (value, text) => {
  expect(mount(ZrRow, { props: { value, placeholder: '请选择' } }).text()).toBe(text)
})
