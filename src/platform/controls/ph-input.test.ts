// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, nextTick, ref } from 'vue'
import PhInput from './ph-input.vue'
import { fitText, type InputType } from './typedText'

/**
 * Sets the text before the event, as a browser does for a keystroke. The second tick covers work
 * that is queued only during the first.
 */
const type = async (element: HTMLInputElement, text: string): Promise<void> => {
  element.value = text
  element.dispatchEvent(new Event('input'))
  await nextTick()
  await nextTick()
}

it('shows the shortened text even if that equals the old one', async () => {
  const text = ref('abc')
  // The `value` prop stays 'abc' and `format` cuts 'abcd' to 'abc', so Vue sees no changed value
  // to patch. The element would keep 'abcd' unless the component wrote to it.
  const byFormat = mount(PhInput, { props: { value: 'abc', format: (typed: string) => typed.slice(0, 3) } })
  await type(byFormat.find('input').element, 'abcd')
  expect(byFormat.find('input').element.value).toBe('abc')

  const byParent = mount(
    defineComponent({
      components: { PhInput },
      // Assigning 'abc' to a ref that holds 'abc' triggers no render, so here too the correction
      // can't come from a changed prop.
      setup: () => ({ text, shorten: (typed: string) => (text.value = typed.slice(0, 3)) }),
      template: `<PhInput :value="text" @input="shorten" />`,
    }),
  )
  await type(byParent.find('input').element, 'abcd')
  expect(byParent.find('input').element.value).toBe('abc')
  await type(byParent.find('input').element, 'ab')
  expect(text.value).toBe('ab')
})

it('keeps what was typed if its parent stores no text', async () => {
  const confirm = vi.fn()
  // The prop remains '裙' throughout, so Enter must report the field's own text and not the prop.
  const wrapper = mount(PhInput, { props: { value: '裙', type: 'search', onConfirm: confirm } })
  await type(wrapper.find('input').element, '裙子')
  expect(wrapper.find('input').element.value).toBe('裙子')
  await wrapper.find('input').trigger('keydown', { key: 'Enter' })
  expect(confirm).toHaveBeenCalledWith('裙子')
})

it('waits for the end of a composition', async () => {
  const wrapper = mount(PhInput, { props: { value: '', maxLength: 2 } })
  const input = wrapper.find('input')
  await input.trigger('compositionstart')
  // These six characters exceed `maxLength`, but cutting them would break the composition. The
  // final two characters fit and are emitted once.
  await type(input.element, 'qun zi')
  expect(input.element.value).toBe('qun zi')
  expect(wrapper.emitted('input')).toBeUndefined()
  input.element.value = '裙子'
  await input.trigger('compositionend')
  expect(wrapper.emitted('input')).toEqual([['裙子']])
})

it('keeps the cursor in its place when it removes a character', async () => {
  const wrapper = mount(PhInput, { props: { type: 'number' }, attachTo: document.body })
  const { element } = wrapper.find('input')
  element.focus()
  element.value = '12x34'
  // The cursor stands behind the 'x'. One character before it is removed, so 3 becomes 2, whereas
  // merely assigning the value would put it at the end, 4.
  element.setSelectionRange(3, 3)
  element.dispatchEvent(new Event('input'))
  expect([element.value, element.selectionStart]).toEqual(['1234', 2])
  wrapper.unmount()
})

it.each<[InputType, string, string]>([
  ['number', '１２a3.5', '1235'],
  ['decimal', '12。5.6元', '12.56'],
  ['decimal', '.', '.'],
  ['email', 'chen@example.com ', 'chen@example.com'],
  ['phone', '138 0013 8000', '138 0013 8000'],
  ['text', ' 原样 <b> ', ' 原样 <b> '],
])('a field of type %s turns "%s" into "%s"', (kind, typed, fitting) => {
  expect(fitText(typed, kind)).toBe(fitting)
})
