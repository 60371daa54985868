// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { inPage, mountInPage } from '../../libs/testPage'
import ZrNumberBox from './zr-number-box.vue'

function mountBox(props: object = {}) {
  const wrapper = mountInPage(ZrNumberBox, { props })
  const [minus, plus] = wrapper.findAll('button')
  const input = wrapper.find('input')
  /** The numbers of all events of this name, in their order. */
  const numbers = (event: 'change' | 'blur') =>
    (wrapper.emitted<[{ value: number }]>(event) ?? []).map(([{ value }]) => value)
  const events = () =>
    (['change', 'blur'] as const).flatMap((event) => numbers(event).map((value) => [event, value]))
  return { wrapper, minus, plus, input, shown: () => input.element.value, numbers, events }
}

it('shows the changed number until its parent sets another one', async () => {
  const { wrapper, plus, shown } = mountBox({ value: 2, name: 'a' })
  await plus.trigger('click')
  await plus.trigger('click')
  expect([shown(), wrapper.props('value')]).toEqual(['4', 2])
  expect(wrapper.emitted('change')).toEqual([[{ value: 3, name: 'a' }], [{ value: 4, name: 'a' }]])
  await wrapper.setProps({ value: 7 })
  expect(shown()).toBe('7')
})

it.each([
  ['"-" at the lowest number', { value: 1 }, 0],
  ['"+" at the highest number', { value: 10000 }, 1],
])('changes nothing by %s', async (_, props, button) => {
  const { wrapper, events } = mountBox(props)
  await wrapper.findAll('button')[button].trigger('click')
  expect(events()).toEqual([])
})

it('counts down right after it counted up', async () => {
  const { plus, minus, shown } = mountBox({ value: 2 })
  await plus.trigger('click')
  await plus.trigger('blur')
  await minus.trigger('click')
  expect(shown()).toBe('2')
})

it('steps within its limits, in exact decimals', async () => {
  const { minus, plus, numbers } = mountBox({ value: 0.2, min: 0.1, max: 0.4, step: 0.1, integer: false })
  for (const button of [plus, plus, plus, minus, minus, minus, minus]) await button.trigger('click')
  expect(numbers('change')).toEqual([0.3, 0.4, 0.3, 0.2, 0.1])
})

it('stops counting at its limit, even if the end of the touch is never reported', async () => {
  vi.useFakeTimers()
  const { wrapper, minus, shown } = mountBox({ value: 3 })
  await minus.trigger('pointerdown')
  await vi.advanceTimersByTimeAsync(2000)
  expect(shown()).toBe('1')
  await wrapper.setProps({ value: 20 })
  await vi.advanceTimersByTimeAsync(2000)
  vi.useRealTimers()
  expect(shown()).toBe('20')
})

it('is empty without a number, and counts from 0', async () => {
  const { plus, shown, numbers } = mountBox({ value: null })
  expect(shown()).toBe('')
  await plus.trigger('click')
  expect([numbers('change'), shown()]).toEqual([[1], '1'])
})

it.each([
  ['above its highest', { value: 500, max: 99 }],
  ['below its lowest', { value: 80, min: 100 }],
  ['of 0 where 1 is the lowest', { value: 0 }],
  ['with decimals among whole numbers', { value: 2.5 }],
])('keeps a number %s if the input is only touched', async (_, props) => {
  const { input, shown, numbers } = mountBox(props)
  await input.trigger('focus')
  await input.trigger('blur')
  expect([numbers('change'), shown()]).toEqual([[], String(props.value)])
})

it('reports a typed number once it is within the limits', async () => {
  const { input, shown, numbers } = mountBox({ value: 8, min: 5, max: 99 })
  for (const typed of ['', '1', '12', '120']) await input.setValue(typed)
  expect([numbers('change'), shown()]).toEqual([[12, 99], '99'])
})

it.each(['8', '9.5', '0', ''])('takes no "%s" where 50 is the lowest number, and says so', async (typed) => {
  const { input, shown, events } = mountBox({ value: 95, min: 50, max: 99 })
  await input.setValue(typed)
  await input.trigger('blur')
  expect([events(), shown()]).toEqual([[['blur', 95]], '95'])
  expect(inPage('.ph-notice__text')[0].textContent).toBe('数量不能小于50！')
})

it('leaves a decimal point alone while its parent stores the number', async () => {
  const { wrapper, input, shown } = mountBox({ value: 8, integer: false })
  await input.setValue('1.')
  await wrapper.setProps({ value: 1 })
  expect(shown()).toBe('1.')
})

it('leaves out the decimals typed key by key into a whole number', async () => {
  const { input, shown, numbers } = mountBox({ value: 8, max: 99999 })
  await input.setValue('')
  for (const key of '25.5') await input.setValue(shown() + key)
  await input.trigger('blur')
  expect([numbers('change').at(-1), shown()]).toEqual([25, '25'])
})

it('keeps a number that its parent sets while the input is empty', async () => {
  const { wrapper, input, shown, numbers } = mountBox({ value: 8 })
  await input.setValue('')
  await wrapper.setProps({ value: 20 })
  await input.trigger('blur')
  expect([numbers('change'), shown()]).toEqual([[], '20'])
})

it.each([
  ['an emptied input', { value: 5 }, '', 1],
  ['an emptied input that held the lowest number', { value: 1 }, '', 1],
  ['a 0 that is the lowest number', { value: 0, min: 0 }, '0', 0],
  ['a 0 between the limits', { value: 5, min: -10 }, '0', 0],
  ['a number above the highest', { value: 5, max: 20 }, '999', 20],
])('leaving %s reports a change, then a blur', async (_, props, typed, number) => {
  const { input, shown, events } = mountBox(props)
  await input.setValue(typed)
  await input.trigger('blur')
  expect(events()).toEqual([
    ['change', number],
    ['blur', number],
  ])
  expect(Number(shown())).toBe(number)
})
