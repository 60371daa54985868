// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import ZrTabs from './zr-tabs.vue'

test('a width in tabItemStyle is not limited to an equal share of the row', () => {
  const list = ['一', '二', '三', '四'].map((name) => ({ name }))
  const tabs = mount(ZrTabs, { props: { list, tabItemStyle: { width: '200px' } } })
  // The inline style is read because jsdom does no layout; an empty `maxWidth` means that no limit
  // was set beside the given width.
  const { width, maxWidth } = tabs.get<HTMLElement>('[role=tab]').element.style
  expect([width, maxWidth]).toEqual(['200px', ''])
})
