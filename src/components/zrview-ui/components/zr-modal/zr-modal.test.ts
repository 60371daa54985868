// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { closeCover } from '@/platform/pages/covers'
import { byText, inPage, mountInPage } from '../../libs/testPage'
import ZrModal from './zr-modal.vue'

it('reports the tick with either answer, and removes it half a second later', async () => {
  vi.useFakeTimers()
  const success = vi.fn()
  const wrapper = mountInPage(ZrModal, { props: { show: true, unprompt: true, success } })
  const answers = () => wrapper.emitted('confirm')!.map(([answer]) => answer)

  vi.advanceTimersByTime(1)
  inPage('.zr-modal__tick')[0].click()
  await nextTick()
  byText('取消', 'button').click()
  expect(answers()).toEqual([{ confirm: false, unPrompt: true }])
  expect(wrapper.emitted('close')).toHaveLength(1)

  vi.advanceTimersByTime(499)
  byText('确定', 'button').click()
  vi.advanceTimersByTime(1)
  byText('确定', 'button').click()
  expect(answers().slice(1)).toEqual([
    { confirm: true, unPrompt: true },
    { confirm: true, unPrompt: false },
  ])
  expect(success.mock.calls.map(([answer]) => answer)).toEqual(answers())
})

it('closes by the back key without an answer, even if a tap beside it does nothing', async () => {
  const wrapper = mount(ZrModal, { props: { show: true }, attachTo: document.body })
  await nextTick()
  await wrapper.find('.van-overlay').trigger('click')
  expect(wrapper.emitted('close')).toBeUndefined()
  expect(closeCover()).toBe(true)
  expect(wrapper.emitted('close')).toHaveLength(1)
  expect(wrapper.emitted('confirm')).toBeUndefined()
  wrapper.unmount()
})
