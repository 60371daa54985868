// @vitest-environment jsdom
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick } from 'vue'
import { appEvents, goBack, openPage, PageStack, setUpPages, showMask } from '@/platform'
import { openStartPage } from '@/platform/pages/stack'
import type { ApiReply } from '@/project/api/http'
import { $user } from '@/project/user'
import { useLoginForm } from './loginForm'

const done = vi.fn()
const send = vi.fn()
let form: ReturnType<typeof useLoginForm>
let screen: VueWrapper

const Login = defineComponent(() => {
  form = useLoginForm({ title: '', fault: () => '', send, done })
  return () => h('p')
})
const Other = defineComponent(() => () => h('p'))

const settled = async () => {
  for (let round = 0; round < 10; round++) await nextTick()
}
const tellLogin = (result: number) => appEvents.emit('loginStatusUpdate_login', { result, msg: '账号异常' })
const toast = () => document.querySelector('.ph-notice__toast')?.textContent

beforeEach(async () => {
  vi.spyOn($user, 'login').mockResolvedValue()
  send.mockResolvedValue({ data: { token: 'new' } } as ApiReply<{ token: string }>)
  const record = (route: string, ...styles: 'overlay'[]) => ({ route, title: '', styles })
  setUpPages({
    pages: [record('home'), record('login'), record('agreement'), record('dialog', 'overlay')],
    tabs: [{ route: 'home', text: '', picture: '', selectedPicture: '' }],
    view: (route) => async () => ({ default: route === 'login' ? Login : Other }),
  })
  openStartPage()
  screen = mount(PageStack)
  openPage('login')
  await settled()
})
afterEach(() => {
  screen.unmount()
  vi.resetAllMocks()
})

test('a login that ends in front of the user closes the page once the account is there', async () => {
  await form.submit()
  await form.submit()
  expect(send).toHaveBeenCalledOnce()
  expect($user.login).toHaveBeenCalledWith('new')
  expect(done).not.toHaveBeenCalled()
  tellLogin(1)
  expect(done).toHaveBeenCalledOnce()
})

test.each(['agreement', 'dialog'])(
  'a login that ends beneath the %s page waits for the return',
  async (route) => {
    await form.submit()
    openPage(route)
    await settled()
    tellLogin(1)
    expect(done).not.toHaveBeenCalled()
    goBack()
    await settled()
    expect(done).toHaveBeenCalledOnce()
  },
)

test('a login that fails beneath another page leaves a button that works', async () => {
  await form.submit()
  openPage('agreement')
  await settled()
  tellLogin(0)
  expect(form.submitBtnUserEnabled.value).toBe(false)
  goBack()
  await settled()
  expect(form.submitBtnUserEnabled.value).toBe(true)
  expect(toast()).toBe('账号异常')
  expect(done).not.toHaveBeenCalled()
})

test('the login of a page above is none of its business', async () => {
  openPage('agreement')
  await settled()
  tellLogin(1)
  goBack()
  await settled()
  expect(done).not.toHaveBeenCalled()
})

test('a refused login can be sent again', async () => {
  send.mockRejectedValueOnce({ status: -100, code: NaN, msg: '系统:密码错误', error: undefined })
  await form.submit()
  expect(toast()).toBe('系统:密码错误')
  await form.submit()
  expect(send).toHaveBeenCalledTimes(2)
})

test('the mask goes with a page that is left, and a late answer spares the one of the next page', async () => {
  const isMasked = () => document.querySelector('.ph-notice__mask')?.classList.contains('ph-notice--shown')
  let refuse = (_error: object) => {}
  send.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)))
  const sent = form.submit()
  expect(isMasked()).toBe(true)
  goBack()
  await settled()
  expect(isMasked()).toBe(false)
  showMask()
  refuse({ msg: '网络不可用' })
  await sent
  expect(isMasked()).toBe(true)
})
