// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { defineComponent, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import PhStepper from './ph-stepper.vue'

/**
 * Plays the owner of the value. `reported` records what the stepper asks for, and `accept` decides
 * what is stored, so a test can tell a request from its result.
 */
const makeBox = (start: number, options: Record<string, number> = {}, accept = (value: number) => value) => {
  const value = ref(start)
  const reported: number[] = []
  const wrapper = mount(
    defineComponent({
      components: { PhStepper },
      setup: () => ({
        value,
        options,
        take(next: number) {
          reported.push(next)
          value.value = accept(next)
        },
      }),
      template: `<PhStepper :value="value" v-bind="options" @change="take" />`,
    }),
  )
  const [minus, plus] = wrapper.findAll('button')
  const input = wrapper.find('input')
  // The first tick handles the blur, the second lets a value changed by the owner reach the field.
  const leave = async (): Promise<void> => {
    await input.trigger('blur')
    await nextTick()
  }
  return { value, reported, minus, plus, input, leave }
}

it('steps within its limits, without errors of binary fractions', async () => {
  const { reported, minus, plus } = makeBox(0.2, { min: 0.1, max: 0.4, step: 0.1, decimals: 2 })
  // Seven clicks give five reports, as the third plus at 0.4 and the fourth minus at 0.1 do
  // nothing. Plain addition would report 0.30000000000000004 for 0.2 + 0.1.
  for (const button of [plus, plus, plus, minus, minus, minus, minus]) await button.trigger('click')
  expect(reported).toEqual([0.3, 0.4, 0.3, 0.2, 0.1])
})

it('stops at its limit when it is held, though the release goes unheard', async () => {
  vi.useFakeTimers()
  const { value, minus } = makeBox(3)
  // No pointerup follows, so the repetition must end by itself at 1. Raising the value to 20
  // afterwards would reveal a timer that still counts down.
  await minus.trigger('pointerdown')
  await vi.advanceTimersByTimeAsync(2000)
  expect(value.value).toBe(1)
  value.value = 20
  await vi.advanceTimersByTimeAsync(2000)
  vi.useRealTimers()
  expect(value.value).toBe(20)
})

it('is empty without a number, and counts from 0', async () => {
  const { reported, plus, input } = makeBox(null as unknown as number)
  expect(input.element.value).toBe('')
  await plus.trigger('click')
  expect([reported, input.element.value]).toEqual([[1], '1'])
})

it.each([
  ['beyond its greatest value', 500, { max: 99 }],
  ['below its least value', 80, { min: 100 }],
  ['of 0 where 1 is the least', 0, {}],
  ['with a fraction among whole numbers', 2.5, {}],
])('keeps a value %s when it is only touched', async (_, start, options) => {
  // Each start value breaks a rule for typed numbers, yet focus and blur without typing must
  // neither report nor correct it.
  const { reported, input, leave } = makeBox(start, options)
  await input.trigger('focus')
  await leave()
  expect([reported, input.element.value]).toEqual([[], String(start)])
})

it('takes a typed number, and gives its least value when it is left empty', async () => {
  const { value, reported, input, leave } = makeBox(8, { min: 5, max: 99 })
  await input.setValue('')
  expect(value.value).toBe(8)
  // 1 is below the minimum of 5 but may be the beginning of 12, so it isn't reported. 120 is
  // reduced to 99 at once, because further digits can't make it fit.
  await input.setValue('1')
  await input.setValue('12')
  await input.setValue('120')
  expect([reported, input.element.value]).toEqual([[12, 99], '99'])
  await input.setValue('')
  await leave()
  expect([value.value, input.element.value]).toEqual([5, '5'])
})

it('keeps a number that its owner sets while it stands empty', async () => {
  const { value, reported, input, leave } = makeBox(8)
  await input.setValue('')
  // Leaving an empty field normally gives the least value, which would overwrite this newer 20.
  value.value = 20
  await nextTick()
  await leave()
  expect([reported, input.element.value]).toEqual([[], '20'])
})

it('shows the value of an owner that refuses', async () => {
  // The owner's value stays 3, so no changed prop arrives to reset the field after the click or
  // the typed 7.
  const { input, plus, leave } = makeBox(3, {}, () => 3)
  await plus.trigger('click')
  expect(input.element.value).toBe('3')
  await input.setValue('7')
  await leave()
  expect(input.element.value).toBe('3')
})
