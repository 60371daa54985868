// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { defineComponent, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { closeCover } from '../pages/covers'
import PhPopup from './ph-popup.vue'

const makeOwner = (obeys = true) => {
  const show = ref(false)
  const opened = vi.fn()
  const asked = vi.fn(() => {
    if (obeys) show.value = false
  })
  const owner = defineComponent({
    components: { PhPopup },
    setup: () => ({ show, opened, asked }),
    template: `<PhPopup :show="show" closeable @open="opened" @close="asked"><input /></PhPopup>`,
  })
  const wrapper = mount(owner, { attachTo: document.body })
  const set = async (on: boolean): Promise<void> => {
    show.value = on
    await nextTick()
  }
  return { wrapper, show, opened, asked, set }
}

it('tells every opening and keeps what was typed', async () => {
  const { wrapper, opened, set } = makeOwner()
  expect(wrapper.find('input').exists()).toBe(false)
  await set(true)
  await wrapper.find('input').setValue('蓝色')
  await set(false)
  await set(true)
  expect(wrapper.find('input').element.value).toBe('蓝色')
  expect(opened).toHaveBeenCalledTimes(2)
  wrapper.unmount()
})

it('reports a tap beside it and on its cross, and stays until its owner hides it', async () => {
  const { wrapper, asked, set } = makeOwner(false)
  await set(true)
  await wrapper.find('.van-overlay').trigger('click')
  await wrapper.find('.ph-popup__cross').trigger('click')
  expect(asked).toHaveBeenCalledTimes(2)
  expect(wrapper.find('.ph-popup').isVisible()).toBe(true)
  wrapper.unmount()
})

it('closes by the back key before the page does, the upper one first', async () => {
  const lower = makeOwner()
  const upper = makeOwner()
  await lower.set(true)
  await upper.set(true)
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

it('asks an owner that kept it open again at the next back press', async () => {
  const { wrapper, show, asked, set } = makeOwner(false)
  await set(true)
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(show.value).toBe(true)

  asked.mockImplementation(() => void (show.value = false))
  expect(closeCover()).toBe(true)
  await nextTick()
  expect(show.value).toBe(false)
  wrapper.unmount()
})
