// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'
import { formOf, validateApplication } from './application'

const APPLY = '/pages/mine/shop/apply/apply'
const APPLICANT = '13800138001'
/**
 * A complete application without company details. Each case below spoils some fields of it.
 */
const whole = { ...formOf(), shop_name: '档', mobile: '1', qq: '2', address: '路', lng: 113, lat: 23 }

// The second case has two faults and must report the earlier check. Company details are optional,
// but two of the three fields are refused.
test.each([
  [whole, false, '请选择入驻站点！'],
  [{ ...whole, qq: '', lng: 0 }, true, '请完善档口信息！'],
  [{ ...whole, lat: 0 }, true, '请设置好档口准确定位！'],
  [{ ...whole, qy_name: '司', qy_code: '9' }, true, '如需进行企业认证，请完善企业认证信息！'],
  [{ ...whole, qy_name: '司', qy_code: '9', license_url: 'a' }, true, ''],
  [whole, true, ''],
])('validation %#', (form, hasSite, fault) => expect(validateApplication(form, hasSite)).toBe(fault))

test('without an application the form is empty; after any other error there is no form', async () => {
  const app = await openApp(APPLY)
  expect([app.toasts(), app.text().includes('提交申请')]).toEqual([[], true])

  // Only the known answer for a missing application may lead to an empty form. With this refusal,
  // an empty form could hide an existing application.
  server.refuse('getOpenInfo', { msg: '繁忙' })
  expect((await openApp(APPLY)).text()).not.toContain('提交申请')
})

test('an application shows the tags of its site, and changing the site clears them', async () => {
  const app = await openApp(APPLY, { user: APPLICANT })
  await app.answer('重新编辑')
  expect(app.text()).toMatch(/杭州.*自家实拍,源头工厂/)

  await app.tap('杭州')
  await app.tap('普宁')
  await app.tap('确定')
  expect(app.text()).not.toContain('自家实拍')
  await app.tap('提交申请')
  // The tags belonged to the former site, so the list is sent empty along with the new site's id.
  expect(app.sent('editOpen')).toMatchObject([
    { open_id: 71, site_id: 3, tag_list: [], shop_name: '初棉女装' },
  ])
  expect(app.dialog()).toContain('您已提交入驻申请')
})

test('tags that the server sends as objects are matched by id', async () => {
  // Only the object with the text id '3' matches a tag; null and the unknown 99 must not break the
  // page.
  server.reply('getOpenInfo', { ...whole, id: 1, site_id: 1, tag_list: [{ id: '3' }, null, 99] })
  const app = await openApp(APPLY)
  await app.answer('重新编辑')
  expect(app.text()).toContain('爆款现货')
})

test('an application that never arrived keeps its form', async () => {
  // The record fills in the form but has no `id`, so it doesn't count as a submitted application.
  server.reply('getOpenInfo', { ...whole, site_id: 1 })
  const app = await openApp(APPLY)
  const send = async (name: string) => {
    await app.type('请输入档口名称', name)
    await app.tapAgain('提交申请')
  }
  server.fail('saveOpen')
  await send('晓晓女装')
  // The dialog can take seconds to appear, so this poll and the whole test get more time than
  // Vitest's defaults.
  await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
  await app.answer('查看申请')
  expect((await app.field('请输入档口名称')).value).toBe('晓晓女装')

  // Unlike the failure above, the request arrives and only its reply is lost, so the application
  // is found afterwards.
  server.lose('saveOpen')
  await send('晓晓女鞋')
  expect(await app.answer('重新编辑')).toContain('您已提交入驻申请')
  expect(app.sent('saveOpen')).toHaveLength(2)
}, 20_000)

test('a corrected application replaces the one whose reply was lost', async () => {
  server.reply('getOpenInfo', { ...whole, site_id: 1 })
  const app = await openApp(APPLY)
  server.lose('saveOpen')
  server.refuse('getOpenInfo', { msg: '您还未申请开店' })
  // With one refusal and two failures the checks after the lost reply stay inconclusive, and the
  // page has to call the result unknown.
  server.fail('getOpenInfo', 2)
  await app.tap('提交申请')
  await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
  await app.answer('知道了')
  await app.type('请输入档口名称', '晓晓女装')
  await app.tapAgain('提交申请')
  expect(app.dialog()).toContain('您已提交入驻申请')
  // The first attempt did reach the server, so the correction must edit that application instead
  // of creating a second one.
  expect(app.sent('editOpen')).toMatchObject([{ shop_name: '晓晓女装' }])
}, 20_000)

test('a record without an id does not mean that the application was saved', async () => {
  // Replied twice, so that the check after the failed save also sees a record without an id.
  server.reply('getOpenInfo', { ...whole, site_id: 1 }, 2)
  server.fail('saveOpen')
  const app = await openApp(APPLY)
  await app.tap('提交申请')
  await expect.poll(() => app.dialog(), { timeout: 5000 }).toContain('未收到服务器回复')
})
