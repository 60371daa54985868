// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import ZrIcon from '../zr-icon/zr-icon.vue'
import ZrSelectIcon from '../zr-selectIcon/zr-selectIcon.vue'
import ZrButton from './zr-button.vue'

// Each row has the props, the expected class endings in order and the font size in pixels. `info`
// appears only if neither a type nor a color is given. A size of 30rpx is expected to give 15 px,
// and "0" gives 14 px rather than no text.
it.each([
  [{ type: 'main', size: 'small', plain: true }, ['main', 'square', 'small', 'plain'], 12],
  [{ color: '#333333', size: '30rpx' }, ['square', '30rpx'], 15],
  [{ size: '20', disabled: true }, ['info', 'square', '20', 'disabled'], 20],
  [{ size: '0' }, ['info', 'square', '0'], 14],
] as const)('draws %j', (props, classes, label) => {
  const button = mount(ZrButton, { props: { text: '付款', ...props } })
  expect(button.classes()).toEqual(['zr-button', ...classes.map((name) => `zr-button--${name}`)])
  expect(button.find('.zr-button__text').attributes('style')).toContain(`font-size: ${label}px`)
})

it('ignores taps for 500 ms after one that was reported', async () => {
  vi.useFakeTimers()
  const button = mount(ZrButton, { props: { throttle: true } })
  // The taps come at 0, 300, 600 and 1200 ms, and only the one at 300 is ignored. If an ignored
  // tap started the wait again, the one at 600 would be lost too, leaving two events instead of
  // three.
  for (const wait of [0, 300, 300, 600]) {
    vi.advanceTimersByTime(wait)
    await button.trigger('click')
  }
  expect(button.emitted('click')).toHaveLength(3)
  vi.useRealTimers()
})

it('hides its click event from the elements around, but icons and select icons do not', async () => {
  const around = vi.fn()
  const inside = vi.fn()
  // The outer element counts the clicks that bubble up to it, and the components share one
  // listener for their own.
  const Row = defineComponent({
    components: { ZrButton, ZrIcon, ZrSelectIcon },
    setup: () => ({ around, inside }),
    template: `<div @click="around"><ZrButton disabled @click="inside" /><ZrButton @click="inside" />
      <ZrIcon name="close" @click="inside" /><ZrSelectIcon @click="inside" /><ZrSelectIcon disable @click="inside" /></div>`,
  })
  const row = mount(Row)
  for (const button of row.findAll('button')) await button.trigger('click')
  // Only the enabled button reports its click, and neither click reaches the outer element.
  expect([inside.mock.calls.length, around.mock.calls.length]).toEqual([1, 0])
  for (const icon of row.findAll('.zr-icon, .zr-select-icon')) await icon.trigger('click')
  // The counts include the earlier button clicks. The icon and the enabled select icon add two
  // inside, while all three icons add one around, even the disabled one.
  expect([inside.mock.calls.length, around.mock.calls.length]).toEqual([3, 3])
})
