// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { reloadLostPictures } from './lostPictures'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('loads a lost picture again after growing pauses, and at once when the phone has a network again', () => {
  reloadLostPictures()
  const picture = new Image()
  picture.src = '/dress.jpg'
  // jsdom loads no pictures by default, so the state of a failed one is set by hand.
  // `naturalWidth` stays writable for the successful load at the end.
  Object.defineProperties(picture, {
    complete: { value: true },
    naturalWidth: { value: 0, writable: true },
  })
  document.body.append(picture)
  const reload = vi.spyOn(picture, 'setAttribute')
  /** Loses the picture. Returns the seconds until it is loaded again. */
  function pauseAfterLoss(): number {
    // This event doesn't bubble. The listener on the window hears it only because it captures and
    // the picture is in the document.
    picture.dispatchEvent(new Event('error'))
    reload.mockClear()
    const start = Date.now()
    while (!reload.mock.calls.length) vi.advanceTimersByTime(1000)
    return (Date.now() - start) / 1000
  }
  // Each loss doubles the stored pause: the first waits 2 s and stores 4 s for the next.
  expect(Array.from({ length: 8 }, pauseAfterLoss)).toEqual([2, 4, 8, 16, 32, 64, 128, 256])

  const reloadsOnline = () => {
    reload.mockClear()
    window.dispatchEvent(new Event('online'))
    return reload.mock.calls
  }
  expect(reloadsOnline()).toEqual([['src', '/dress.jpg']])
  Object.assign(picture, { naturalWidth: 100 })
  // A picture that has a width counts as loaded and is left alone.
  expect(reloadsOnline()).toEqual([])
})
