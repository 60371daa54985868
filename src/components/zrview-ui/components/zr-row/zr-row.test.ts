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
  [{ value: '--', copy: true }, [], 1],
  [{ value: '2026' }, [], 1],
])('a tap on %j copies %j and reaches the card %i times', async (props, copied, reached) => {
  const copy = vi.spyOn(utils, 'copy').mockReset().mockReturnValue()
  const onClick = vi.fn()
  const card = mount(() => h('div', { onClick }, h(ZrRow, props)))
  await card.get('.zr-row').trigger('click')
  expect(copy.mock.calls).toEqual(copied)
  expect(onClick).toHaveBeenCalledTimes(reached)
})

test.each<[object, string]>([
  [{ value: 0 }, '0'],
  [{ value: '', placeholder: '请选择' }, '请选择'],
  [{ value: null, placeholder: '请选择' }, '请选择'],
  [{ value: null }, '--'],
  [{ value: undefined, dense: true }, '--'],
  [{ label: '开启' }, '开启'],
])('a row with %j shows %j', (props, text) => {
  expect(mount(ZrRow, { props }).text()).toBe(text)
})
