// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { codeType } from '@/project/records/user'
import { mountInPage } from '../zrview-ui/libs/testPage'
import CodeRow from './CodeRow.vue'

const openPage = vi.hoisted(() => vi.fn())
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), openPage }))

beforeEach(() => openPage.mockClear())
const toast = () => document.querySelector('.ph-notice__toast')?.textContent

const row = (props: object) => {
  const line = mountInPage(CodeRow, { props: { modelValue: '', type: codeType.login, ...props } })
  return { line, requestCode: () => line.get('.ph-countdown').trigger('click') }
}

test.each([
  [{ mobile: '1380013800' }, '请检查手机号是否填写正确！'],
  [{ type: codeType.ownMobile, mobile: '' }, '请检查手机号是否填写正确！'],
  [{ type: codeType.register, email: 'a@b' }, '请检查邮箱是否填写正确！'],
])('with %o no code is requested', async (props, text) => {
  await row(props).requestCode()
  expect(toast()).toBe(text)
  expect(openPage).not.toHaveBeenCalled()
})

test.each([
  [
    { mobile: '13800138000', mobileType: 1 },
    { type: codeType.login, mobile: '13800138000', mobileType: 1, messageType: 0 },
  ],
  [
    { type: codeType.register, email: 'a@b.cn' },
    { type: codeType.register, email: 'a@b.cn' },
  ],
  [
    { type: codeType.ownMobile, mobile: '13800138000' },
    { type: codeType.ownMobile, messageType: 0 },
  ],
  [{ type: codeType.leaveMobile }, { type: codeType.leaveMobile, messageType: 0 }],
])('with %o the code page gets %o', async (props, query) => {
  await row(props).requestCode()
  expect(openPage).toHaveBeenCalledExactlyOnceWith('/pages/account/messageVerity/messageVerity', {
    query,
    events: expect.anything(),
  })
})

test('a sent code is reported, and the next one can be requested only after a countdown', async () => {
  const { line, requestCode } = row({ mobile: '13800138000' })
  await requestCode()
  openPage.mock.calls[0]![1].events.sendMessageOver({ yz_code: 'yz1' })
  expect(line.emitted('sent')).toEqual([['yz1']])
  await line.setProps({ mobile: '' })
  expect(line.get('.ph-countdown').text()).toBe('60 s')
  await requestCode()
  expect(toast()).toBe('倒计时后才能重发')
  expect(openPage).toHaveBeenCalledOnce()
})
