// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { doneIf } from '@/common/errors'
import { $api } from '@/project/api'
import { unansweredError } from '@/project/api/http'
import type { BrandApplyBody } from '@/project/records/hangTag'
import { openApp, server, takeConsoleErrors } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useAction, type Action } from './useAction'

/**
 * Throws at once instead of returning a rejected promise. As it never returns, its type fits
 * `validate`, `send` and `onSuccess` alike.
 */
const fault = () => {
  throw new TypeError('坏了')
}
const send = async () => 1

const openAction = () => openPart(useAction).then(({ app, part }) => ({ app, ...part }))

// Each row breaks a different stage. `validate` throws before anything is marked busy. After
// `onSuccess` with `once`, `finish` has hidden only the mask, so `busy` becomes false again only
// through the `release` in the catch of `runAction`. The async row needs the promise of
// `onSuccess` to be awaited inside that try.
test.each<[string, Action<number>]>([
  ['validate', { validate: fault, send }],
  ['send', { send: fault }],
  ['onSuccess', { send, onSuccess: fault, once: true }],
  ['an async onSuccess', { send, onSuccess: async () => fault() }],
])(
  'after an error in %s the form can be sent again, and the error is shown and logged',
  async (_, action) => {
    const { app, runAction, busy } = await openAction()
    await runAction(action)
    expect([busy.value, app.isMasked(), app.toast()]).toEqual([false, false, '应用:坏了'])
    expect(takeConsoleErrors()).toEqual([expect.stringContaining('坏了')])
  },
)

test('while an action is under way, a second one does not start and says so, even after the mask has ended', async () => {
  const { app, runAction } = await openAction()
  vi.useFakeTimers()
  // This promise never settles, so awaiting the action would hang the test. The fake timers come
  // first, so that the mask's timer is one that the test can advance.
  void runAction({ send: () => new Promise(() => {}) })
  // At 25 seconds the mask ends by itself, while `busy` stays true and the action still counts as
  // masked. That is why the second tap gets a message.
  vi.advanceTimersByTime(25000)
  const second = vi.fn(send)
  await runAction({ send: second })
  expect([app.isMasked(), second.mock.calls, app.toast()]).toEqual([false, [], '正在提交，请稍候！'])
})

test('the login form can be sent again after a reply without data', async () => {
  const app = await openApp('/pages/account/login/password', { user: false })
  server.reply('loginByPasswordV2', null)
  await app.type(/手机号|账号/, '13800138000')
  await app.type(/密码/, 'a123456')
  await app.tap(/^我已/)
  await app.tap('登 录')
  expect([app.toast().slice(0, 3), app.isMasked()]).toEqual(['应用:', false])
  takeConsoleErrors()
  // Each round of the poll taps again, so this passes only if the failed attempt left the form
  // ready to send.
  await expect.poll(() => app.tap('登 录').then(app.toast), { timeout: 5000 }).toBe('登录成功！')
})

test.each([
  ['确定', 1, ['已删除']],
  ['取消', 0, []],
])('an action that needs a confirmation, answered with %s', async (button, calls, toasts) => {
  const { app, runAction } = await openAction()
  const remove = vi.fn(send)
  // Not awaited yet: the action waits for the dialog, which is answered further down.
  const ended = runAction({ confirm: { content: '删除吗？' }, send: remove, successText: '已删除' })
  await app.settle()
  expect(remove).not.toHaveBeenCalled()

  expect(await app.answer(button)).toContain('删除吗？')
  await ended
  await app.settle()
  expect([remove.mock.calls.length, app.toasts()]).toEqual([calls, toasts])
})

const UNANSWERED = '未收到服务器回复，可能已提交成功，请先核对后再试！'
/**
 * Goes through the real `$api`, so the test server can lose, refuse or hold the call. The nickname
 * is looked up again in a later test.
 */
const rename = () => $api.user.resetAccountInfo({ nickName: '晓晓', qq: '' })

test('after a missing reply a dialog leads to the page to check, and the next tap asks before sending again', async () => {
  const { app, runAction } = await openAction()
  const open = vi.fn()
  // Each tap builds a new action, as a page would. The attempts still match, because a subject
  // that is a string is compared by its value, with the account's id in front.
  const again = () => {
    const whereToCheck = { subject: 'name', text: '查看资料', open }
    const ended = runAction({ send: rename, whereToCheck, successText: '已修改' })
    return app.settle().then(() => ended)
  }
  server.lose('setUserInfo')
  void again()
  await app.settle()
  expect(await app.answer('查看资料')).toContain(UNANSWERED)
  await app.settle()
  expect(open).toHaveBeenCalledOnce()

  // Cancelling returns before `start`, so the count of sent calls stays at 1 and the first attempt
  // remains remembered.
  void again()
  await app.settle()
  expect(await app.answer('取消')).toContain('可能已提交成功')
  expect(app.sent('setUserInfo')).toHaveLength(1)

  void again()
  await app.settle()
  await app.answer('再次提交')
  await app.settle()
  expect([app.sent('setUserInfo').length, app.toast()]).toEqual([2, '已修改'])
  // The reply to the repeated call made the store forget both attempts, so this tap sends a third
  // call without a dialog.
  void again()
  await app.settle()
  expect(app.sent('setUserInfo')).toHaveLength(3)
})

test.each<[string, string, () => void, () => Promise<unknown>]>([
  ['changes something and is lost', UNANSWERED, () => server.lose('setUserInfo'), rename],
  ['is answered by a gateway', UNANSWERED, () => server.refuse('setUserInfo', { status: undefined }), rename],
  [
    'is answered with null',
    UNANSWERED,
    () => vi.stubGlobal('fetch', async () => new Response('null')),
    rename,
  ],
  [
    'returns no id of its new record',
    UNANSWERED,
    () => server.reply('BrandApply/add', null),
    () => $api.user.applyBrand({} as BrandApplyBody),
  ],
  ['only loads data', '网络不可用', () => server.fail('getUserInfo'), () => $api.user.loadAccountInfo()],
])('a call that %s shows "%s"', async (_, text, damage, send) => {
  const { app, runAction } = await openAction()
  damage()
  // Without `whereToCheck`, `reload` or `onError` a missing reply is shown as a toast. A dialog
  // would keep this await waiting for an answer.
  await runAction({ send })
  expect(app.toast()).toBe(text)
})

test('the mask stays while the outcome of a call without a reply is looked up', async () => {
  const { app, runAction } = await openAction()
  vi.useFakeTimers()
  // The call fails at 20 seconds and the search then shows the mask anew. The first mask would
  // have ended at 25, so being masked at 32 proves the renewal. At 33 the search has given up and
  // the original error is shown.
  const timeOut = () => new Promise((_, reject) => setTimeout(() => reject(unansweredError('')), 20_000))
  void runAction({ content: () => 1, send: timeOut, findOutcome: () => new Promise<undefined>(() => {}) })
  await vi.advanceTimersByTimeAsync(32_000)
  expect(app.isMasked()).toBe(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect([app.isMasked(), app.toast()]).toEqual([false, UNANSWERED])
})

test('an action whose outcome was found does not ask before sending again', async () => {
  const { app, runAction } = await openAction()
  server.lose('setUserInfo')
  const onSuccess = vi.fn()
  const findOutcome = async () => ({ kind: 'done', reply: await $api.user.loadAccountInfo() }) as const
  await runAction({ content: () => 1, send: rename as () => Promise<unknown>, findOutcome, onSuccess })
  // The reply comes from `findOutcome`, not from `send`. It holds the new nickname, so the server
  // had carried out the call whose reply was lost.
  expect(onSuccess).toHaveBeenCalledWith(
    expect.objectContaining({ data: expect.objectContaining({ nickname: '晓晓' }) }),
  )
  expect(app.toasts()).toEqual([])
})

test('of several versions without a reply, none counts as done', async () => {
  const { app, runAction } = await openAction()
  const saved: string[] = []
  let isListed = false
  const onSuccess = vi.fn()
  const open = vi.fn()
  // One object for both versions, so 乙 finds 甲 as its former attempt although their contents
  // differ.
  const subject = {}
  const save = async (name: string) => {
    void runAction({
      content: () => ({ name }),
      send: async (form) => {
        saved.push(form.name)
        throw unansweredError('')
      },
      findOutcome: async () => doneIf(isListed),
      whereToCheck: { subject, text: '查看资料', open },
      onSuccess,
    })
    await app.settle()
  }
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await save('甲')
  await vi.advanceTimersByTimeAsync(3000)
  await app.answer('知道了')
  // Set only after the search for 甲 has ended, so 甲 is still unanswered and is looked up at the
  // next tap.
  isListed = true

  await save('乙')
  expect(await app.answer('查看资料')).toMatch(/当前内容尚未提交.*会另外新增一条/)
  await app.settle()
  expect(open).toHaveBeenCalledOnce()
  // 乙 is sent without its `findOutcome`. `isListed` is already true because of 甲, so a search
  // would wrongly report 乙 as done.
  await save('乙')
  await app.answer('再次提交')
  await app.settle()
  expect(await app.answer('知道了')).toContain(UNANSWERED)
  // The newest former attempt is now 乙 itself, which has no `findOutcome`, so the plain question
  // appears without a search.
  await save('乙')
  expect(await app.answer('取消')).toContain('可能已提交成功')
  expect([saved, onSuccess.mock.calls]).toEqual([['甲', '乙'], []])
})

/**
 * Rows that pass this object match by identity; each `{}` in the table is a different subject and
 * can match only by content.
 */
const form = {}
/**
 * Pictures 1 and 2 differ only in their address, which is blanked before contents are compared, so
 * both cards count as equal.
 */
const card = (picture: string) => ({ name: '甲', picture: `https://img.example.com/${picture}.jpg` })

test.each<[string, boolean, object | string, object]>([
  ['the same form', true, form, card('1')],
  ['the form after a correction', true, form, { name: '乙' }],
  ['another form with the same content', true, {}, card('1')],
  ['another form with the same picture, uploaded again', true, {}, card('2')],
  ['another thing of the same kind', false, {}, { name: '乙' }],
  ['another thing with a name', false, 'card 2', { name: '乙' }],
])('after a missing reply, %s is asked about: %s', async (_, isAsked, subject, content) => {
  const { app, runAction } = await openAction()
  const send = vi.fn(async () => {})
  const place = { text: '查看资料', open: vi.fn() }
  // Only the first call fails. A second call that isn't asked about goes through, which makes two
  // calls in all.
  send.mockRejectedValueOnce(unansweredError(''))
  void runAction({ content: () => card('1'), send, whereToCheck: { subject: form, ...place } })
  await app.settle()
  await app.answer('知道了')
  void runAction({ content: () => content, send, whereToCheck: { subject, ...place } })
  await app.settle()
  expect([app.dialog().includes('再次提交'), send.mock.calls.length]).toEqual([isAsked, isAsked ? 1 : 2])
})

test.each([
  ['left', ['已提交成功！']],
  ['open', []],
])('the success of an action with whereToCheck, while the page is %s', async (state, toasts) => {
  const { app, runAction } = await openAction()
  const release = server.hold('setUserInfo')
  const ended = runAction({
    send: rename,
    whereToCheck: { subject: 'name', text: '查看资料', open: vi.fn() },
  })
  await app.settle()
  // The page closes while the reply is held back. `finish` then finds it closed and, as there is
  // no `successText`, shows the general success text.
  if (state === 'left') await app.back()
  release()
  await ended
  expect(app.toasts()).toEqual(toasts)
})
