// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import PhCropper from './ph-cropper.vue'

it('lets strokes of the finger through to the frame, which hears them at the window', async () => {
  const heard = vi.fn()
  window.addEventListener('touchmove', heard)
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
})
