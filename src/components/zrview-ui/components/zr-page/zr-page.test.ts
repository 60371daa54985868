// @vitest-environment jsdom
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import ZrPage from './zr-page.vue'

const slots = { head: '[head]', default: '[middle]', foot: '[foot]' }

test.each([
  ['success', '[head][middle][foot]'],
  ['nodata', '[head][foot]'],
  ['network_err', '[head]'],
] as const)('a page in the state %s shows %s', (pageCode, parts) => {
  const page = mount(ZrPage, { props: { page: { pageCode, clickPageStatusBtnHandler: vi.fn() } }, slots })
  expect(
    page
      .text()
      .match(/\[\w+]/g)
      ?.join(''),
  ).toBe(parts)
  expect(page.find('.zr-empty').exists()).toBe(pageCode !== 'success')
})
