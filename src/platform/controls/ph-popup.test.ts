// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, nextTick, ref } from 'vue'
import { closeCover } from '../pages/covers'
import PhPopup from './ph-popup.vue'

/**
 * The parent owns `show`, and the popup can only ask for a change through its close event. With
 * `closesIt` false the request is counted but not granted.
 */
const mountParent = (closesIt = true) => {
  const show = ref(false)
  const opened = vi.fn()
  const onClose = vi.fn(() => {
    if (closesIt) show.value = false
  })
  const parent = defineComponent({
    components: { PhPopup },
    setup: () => ({ show, opened, onClose }),
    template: `<PhPopup :show="show" closeable @open="opened" @close="onClose"><input /></PhPopup>`,
  })
  const wrapper = mount(parent, { attachTo: document.body })
  const set = async (on: boolean): Promise<void> => {
    show.value = on
    await nextTick()
  }
  return { wrapper, show, opened, onClose, set }
}

it('reports every opening and keeps what was typed', async () => {
  const { wrapper, opened, set } = mountParent()
  // The content doesn't exist before the first opening. Afterwards it must be hidden rather than
  // removed, or the typed text would be lost.
  expect(wrapper.find('input').exists()).toBe(false)
  await set(true)
  await wrapper.find('input').setValue('蓝色')
  await set(false)
  await set(true)
  expect(wrapper.find('input').element.value).toBe('蓝色')
  expect(opened).toHaveBeenCalledTimes(2)
  wrapper.unmount()
})

it('reports a tap beside it and on its cross, and stays open until its parent hides it', async () => {
  // As this parent ignores the first request, the popup is still there for the second tap, and
  // both are counted.
  const { wrapper, onClose, set } = mountParent(false)
  await set(true)
  await wrapper.find('.van-overlay').trigger('click')
  await wrapper.find('.ph-popup__cross').trigger('click')
  expect(onClose).toHaveBeenCalledTimes(2)
  expect(wrapper.find('.ph-popup').isVisible()).toBe(true)
  wrapper.unmount()
})

it('closes on the back key before the page does, the upper popup first', async () => {
  const lower = mountParent()
  const upper = mountParent()
  await lower.set(true)
  await upper.set(true)
  // Each call closes one popup, beginning with the one opened last. The third call returns false
  // because nothing is left to close, so the press is free for the page.
  expect(closeCover()).toBe(true)
  await nextTick()
  expect([lower.show.value, upper.show.value]).toEqual([true, false])
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(lower.show.value).toBe(false)
  expect(closeCover()).toBe(false)
  lower.wrapper.unmount()
  upper.wrapper.unmount()
})

it('asks its parent again on the next back press if it has stayed open', async () => {
  const { wrapper, show, onClose, set } = mountParent(false)
  await set(true)
  // The press counts as used although the popup stays open. Its cover must still be registered
  // afterwards, or the second press would go past the popup.
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(show.value).toBe(true)

  onClose.mockImplementation(() => void (show.value = false))
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(show.value).toBe(false)
  wrapper.unmount()
})
