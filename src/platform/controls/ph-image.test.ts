// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { keepLocalCopy } from '../device/pictures'
import PhImage from './ph-image.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// `complete` and `reported` in ms: a busy browser emits `load` long after the picture is complete and shown.
it.each([
  { mode: 'cover', complete: 100, reported: 100, states: ['', '', ''] },
  { mode: 'cover', complete: 100, reported: 400, states: ['', '', ''] },
  { mode: 'cover', complete: 300, reported: 300, states: ['', 'waiting', 'fading'] },
  { mode: 'width', complete: 100, reported: 100, states: ['empty', '', ''] },
  { mode: 'width', complete: 100, reported: 400, states: ['empty', 'empty', ''] },
  { mode: 'width', complete: 300, reported: 300, states: ['empty', 'waiting', 'fading'] },
] as const)(
  'hides and fades in only a slow picture: $mode, complete after $complete ms, reported after $reported ms',
  async ({ mode, complete, reported, states }) => {
    const image = mount(PhImage, { props: { src: '/dress.jpg', mode } })
    const picture = image.get('img')
    const start = Date.now()
    Object.defineProperties(picture.element, {
      complete: { get: () => Date.now() - start >= complete },
      naturalWidth: { value: 1 },
    })
    setTimeout(() => void picture.trigger('load'), reported)

    const stateAt = async (time: number) => {
      vi.advanceTimersByTime(start + time - Date.now())
      await nextTick()
      return /--(empty|waiting|fading)/.exec(image.classes().join(' '))?.[1] ?? ''
    }
    expect([await stateAt(0), await stateAt(200), await stateAt(500)]).toEqual(states)
  },
)

it('shows the local file of an uploaded picture, and loads the uploaded one if the file is gone', async () => {
  keepLocalCopy('/uploaded.jpg', 'blob:photo')
  const image = mount(PhImage, { props: { src: '/uploaded.jpg' } })
  expect(image.get('img').attributes('src')).toBe('blob:photo')
  await image.get('img').trigger('error')
  expect(image.get('img').attributes('src')).toBe('/uploaded.jpg')
})
