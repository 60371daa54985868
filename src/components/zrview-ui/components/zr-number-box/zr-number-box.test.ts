// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { mountInPage } from '../../libs/testPage'
import ZrNumberBox from './zr-number-box.vue'

function mountBox(props: object = {}) {
  const wrapper = mountInPage(ZrNumberBox, { props })
  const [minus, plus] = wrapper.findAll('button')
  const input = wrapper.find('input')
  /** Every event so far, in its order, as [event, value]. */
  const told = () =>
    (['change', 'blur'] as const).flatMap((event) =>
      (wrapper.emitted<[{ value: number }]>(event) ?? []).map(([{ value }]) => [event, value]),
    )
  return { wrapper, minus, plus, input, shown: () => input.element.value, told }
}

it('shows what it was changed to, until its owner says otherwise', async () => {
  const { wrapper, plus, shown } = mountBox({ value: 2, name: 'a' })
  await plus.trigger('click')
  await plus.trigger('click')
  expect([shown(), wrapper.props('value')]).toEqual(['4', 2])
  expect(wrapper.emitted('change')).toEqual([[{ value: 3, name: 'a' }], [{ value: 4, name: 'a' }]])
  await wrapper.setProps({ value: 7 })
  expect(shown()).toBe('7')
})

it.each([
  ['at the least value', { value: 1 }, 0],
  ['at the greatest value', { value: 10000 }, 1],
])('stays where it is %s', async (_, props, button) => {
  const { wrapper, told } = mountBox(props)
  await wrapper.findAll('button')[button].trigger('click')
  expect(told()).toEqual([])
})

it('counts down right after it counted up', async () => {
  const { plus, minus, shown } = mountBox({ value: 2 })
  await plus.trigger('click')
  await plus.trigger('blur')
  await minus.trigger('click')
  expect(shown()).toBe('2')
})

it('counts in exact decimals', async () => {
  const { plus, shown } = mountBox({ value: 0.2, min: 0, step: 0.1, integer: false })
  await plus.trigger('click')
  expect(shown()).toBe('0.3')
})

it.each([
  [
    'an emptied box',
    { value: 5 },
    '',
    [
      ['change', 1],
      ['blur', 1],
    ],
  ],
  [
    'an emptied box that held the least value',
    { value: 1 },
    '',
    [
      ['change', 1],
      ['blur', 1],
    ],
  ],
  [
    'a 0 that is the least value',
    { value: 0, min: 0 },
    '0',
    [
      ['change', 0],
      ['blur', 0],
    ],
  ],
  [
    'a 0 between the limits',
    { value: 5, min: -10 },
    '0',
    [
      ['change', 0],
      ['blur', 0],
    ],
  ],
  [
    'a number beyond the limits',
    { value: 5, max: 20 },
    '999',
    [
      ['change', 20],
      ['blur', 20],
    ],
  ],
])('leaves %s', async (_, props, text, events) => {
  const { input, shown, told } = mountBox(props)
  await input.setValue(text)
  await input.trigger('blur')
  expect(told()).toEqual(events)
  expect(Number(shown())).toBe(events[0][1])
})
