// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { showModal } from '@/common/dialog'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { logIn, open, server, type Screen } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useLoginForm } from './useLoginForm'

const LOGIN = 'loginByPasswordV2'
const ACCOUNT = 'getUserInfo'
const businessParam = { mobile: '13800138000', password: 'a123456', is_seven: '4', mobile_type: 0 } as const
const send = () => $api.user.loginByPassword({ businessParam, captchaVerifyParam: '' })
const openAgreement = () => open('/pages/common/protocol/protocol')

const done = vi.fn()
let form: ReturnType<typeof useLoginForm>
let app: Screen

beforeEach(async () => {
  done.mockClear()
  const use = () => useLoginForm({ loadingText: '', validate: () => '', send, onLoggedIn: done })
  ;({ app, part: form } = await openPart(use, { user: false, real: /goods/ }))
})

/** Sends the form and returns a function that lets the server reply with the account. */
async function submit(): Promise<() => Promise<void>> {
  const release = server.hold(ACCOUNT)
  await form.submit()
  await app.settle()
  return () => (release(), app.settle())
}

test('a login is complete when the account has been loaded', async () => {
  const finish = await submit()
  await form.submit()
  expect(app.sent(LOGIN)).toHaveLength(1)
  expect(done).not.toHaveBeenCalled()
  await finish()
  expect($user.loginStatus()).toBe(1)
  expect(done).toHaveBeenCalledOnce()
})

test('the mask stays until the account has been loaded', async () => {
  const finish = await submit()
  expect(app.isMasked()).toBe(true)
  await finish()
  expect(app.isMasked()).toBe(false)
})

test.each([
  ['the agreement', openAgreement],
  ['a dialog', () => showModal({ content: '还在么？' })],
])('a login that ends while %s covers the page is completed when the user returns', async (_, cover) => {
  const finish = await submit()
  await cover()
  await finish()
  expect(done).not.toHaveBeenCalled()
  await app.back()
  expect(done).toHaveBeenCalledOnce()
})

test('after a login that failed while another page covered this one, the button works again', async () => {
  server.refuse(ACCOUNT, { msg: '账号异常' })
  const finish = await submit()
  await openAgreement()
  await finish()
  expect(form.submitBtnUserEnabled.value).toBe(false)
  await app.back()
  expect(form.submitBtnUserEnabled.value).toBe(true)
  expect(app.toast()).toBe('系统:账号异常')
  expect(done).not.toHaveBeenCalled()
})

test('a login on a page above does not close this one', async () => {
  await openAgreement()
  await logIn()
  await app.back()
  expect(done).not.toHaveBeenCalled()
})

test('a refused login can be sent again', async () => {
  server.refuse(LOGIN, { msg: '密码错误' })
  await form.submit()
  expect(app.toast()).toBe('系统:密码错误')
  await form.submit()
  expect(app.sent(LOGIN)).toHaveLength(2)
})

test('leaving the page removes its mask, and a late reply does not remove the mask of the next page', async () => {
  server.fail(LOGIN)
  const release = server.hold(LOGIN)
  const sent = form.submit()
  await app.settle()
  expect(app.isMasked()).toBe(true)
  await app.back()
  expect(app.isMasked()).toBe(false)

  server.hold('getGoodsInfo')
  await open('/pages/goods/details/details', { query: { id: 10001 } })
  release()
  await sent
  expect(app.isMasked()).toBe(true)
})
