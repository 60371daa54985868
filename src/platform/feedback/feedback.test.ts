// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest'
import { closeCover } from '../pages/covers'
import { hideToast, previewImages, showToast, systemAlert } from '.'
import { hideMask, showMask } from './toastAndMask'
import { openPreview } from './openPreview'

const closePicture = vi.fn()
// The factory runs while the imports are loaded, before `closePicture` has its value. That works
// because only the inner function reads it, when a preview is opened.
vi.mock('./openPreview', () => ({ openPreview: vi.fn(() => closePicture) }))

// This also removes the layer of toast and mask. `getLayer` then finds its root disconnected and
// builds a new one, so no text or class is carried over to the next test.
beforeEach(() => document.body.replaceChildren())

const shown = () => [...document.querySelectorAll('.ph-notice--shown')].map((box) => box.textContent)
const blocks = () => document.querySelector('.ph-notice--blocking') !== null

it('shows a toast beside the mask: each is hidden separately, and only the mask blocks touches', () => {
  showToast('已复制')
  expect([shown(), blocks()]).toEqual([['已复制'], false])
  showMask('正在提交')
  showMask('正在支付')
  // The mask comes before the toast in the document, hence this order. The second `showMask` has
  // only replaced the title.
  expect([shown(), blocks()]).toEqual([['正在支付', '已复制'], true])
  hideToast()
  expect([shown(), blocks()]).toEqual([['正在支付'], true])
  showToast('<b>张三</b>')
  hideMask()
  // The tags come back as plain text because the toast is filled through `textContent`.
  expect([shown(), blocks()]).toEqual([['<b>张三</b>'], false])
})

it('shows alerts one after the other, until their button or the back key is pressed', async () => {
  const first = systemAlert({ content: '一' })
  const second = systemAlert({ content: '二' })
  // Even the first alert is built in a `then` callback, so it is in the document only after a
  // microtask.
  await Promise.resolve()
  for (const [answer, text, tap] of [
    [first, '一', () => document.querySelector('button')?.click()],
    [second, '二', closeCover],
  ] as const) {
    expect(document.querySelector('.ph-alert__content')?.textContent).toBe(text)
    tap()
    await answer
    await Promise.resolve()
  }
  expect(document.querySelector('.ph-alert')).toBeNull()
  expect(closeCover()).toBe(false)
})

it('closes a preview that is still loading, by code and by the back key', async () => {
  previewImages({ urls: ['a.jpg'] }).close()
  expect(closeCover()).toBe(false)
  previewImages({ urls: ['a.jpg'] })
  expect(closeCover()).toBe(true)
  await vi.dynamicImportSettled()
  // Both imports have resolved by now, but each found its preview already closed.
  expect(openPreview).not.toHaveBeenCalled()
})

it('closes the preview that is open before it opens another', async () => {
  previewImages({ urls: ['a.jpg'] })
  await vi.dynamicImportSettled()
  expect(closePicture).not.toHaveBeenCalled()
  const second = previewImages({ urls: ['b.jpg'] })
  expect(closePicture).toHaveBeenCalledTimes(1)
  await vi.dynamicImportSettled()
  second.close()
  // One call for each picture: the first was closed by the second `previewImages`, the second by
  // its own `close`.
  expect(closePicture).toHaveBeenCalledTimes(2)
  expect(closeCover()).toBe(false)
})
