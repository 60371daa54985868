// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import Cropper from './lazy/cropper'
import PhCropper from './ph-cropper.vue'
import PhPopup from './ph-popup.vue'

it('lets touch events through to the window, where the frame listens to them, also over a sheet', async () => {
  const heard = vi.fn()
  window.addEventListener('touchmove', heard)
  const sheet = mount(PhPopup, { props: { show: true } })
  const wrapper = mount(PhCropper, { props: { show: true, src: 'blob:picture' }, attachTo: document.body })
  await nextTick()

  const stage = document.querySelector('.ph-cropper__stage')!
  const touch = (type: string, clientY: number) => {
    const event = new Event(type, { bubbles: true, cancelable: true })
    stage.dispatchEvent(Object.assign(event, { touches: [{ clientX: 0, clientY }] }))
  }
  touch('touchstart', 0)
  touch('touchmove', 60)
  expect(heard).toHaveBeenCalled()
  wrapper.unmount()
  sheet.unmount()
})

it.each([
  ['ready', true, ''],
  ['error', false, '图片读取失败'],
] as const)('enables "确定" only when the picture is there: %s', async (event, enabled, notice) => {
  const wrapper = mount(PhCropper, { props: { show: true, src: 'blob:picture' }, attachTo: document.body })
  const cropper = await vi.waitFor(() => wrapper.getComponent(Cropper))
  const button = document.querySelector<HTMLButtonElement>('.ph-cropper__button--confirm')!
  expect(button.disabled).toBe(true)

  cropper.vm.$emit(event)
  await nextTick()
  expect(button.disabled).toBe(!enabled)
  expect(document.querySelector('.ph-cropper__notice')?.textContent ?? '').toBe(notice)
  wrapper.unmount()
})
