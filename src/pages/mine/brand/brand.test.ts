// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { formOf, validateBrand } from './apply/brandForm'

const APPLY = '/pages/mine/brand/apply/apply'
/**
 * Passes every check of `validateBrand`, so a row below can break one rule while the others hold.
 */
const whole = {
  brand_label_name: '牌',
  image_url: 'a',
  apply_num: 15,
  courier_no: '1',
  wp_name: '中通',
  remark: '',
}

// The rows follow the order of the checks, since the first error wins. `formOf(whole)` is no edit
// and copies just name and picture: the number falls back to 10, which passes, so the empty
// courier number is reported.
test.each([
  [formOf(), '吊牌名称不能为空！'],
  [{ ...whole, image_url: '' }, '吊牌图片不能为空！'],
  [{ ...whole, apply_num: 9 }, '吊牌数量最低为10张！'],
  [formOf(whole), '寄出快递单号不能为空！'],
  [{ ...whole, wp_name: '' }, '寄出快递公司不能为空！'],
  [formOf(whole, true), ''],
])('validation %#', (form, error) => expect(validateBrand(form)).toBe(error))

/**
 * Submits an existing tag, with `tag` overriding the default record. The courier number is typed
 * with spaces around it, which must not reach the server.
 */
async function sendAgain(tag: object): Promise<Screen> {
  const record = { id: 1, brand_label_name: '晓晓女装', image_url: 'a.png', site_id: 1, ...tag }
  // `'brand'` is the value of `HAND_OVER`. The record has to be stored before the page opens.
  const app = await openApp(APPLY, { query: { id: 1 }, before: () => $user.saveTempDatas(record, 'brand') })
  await app.type('请输入快递单号', ' SF123 ')
  await app.tap('请选择快递公司')
  await app.tap('确定')
  await app.tap('提交申请')
  return app
}

test("an existing tag is sent to its own site, even if that is missing in the user's list", async () => {
  const app = await sendAgain({ site_id: 99, site_info: { name: '远方' } })
  expect(app.text()).toContain('远方')
  expect(app.sent('BrandApply/add')).toMatchObject([
    { order_brand_label_id: 1, site_id: 99, courier_no: 'SF123' },
  ])
})

test('a new application ignores a record that is still stored from an earlier visit', async () => {
  const left = { id: 7, brand_name: '旧牌', image_url: 'a.png', site_id: 99, site_info: { name: '远方' } }
  // Without `id` in the query the application is a new one, so the stored name must neither fill
  // nor lock the field.
  const app = await openApp(APPLY, { before: () => $user.saveTempDatas(left, 'brand') })
  expect(await app.field('请输入吊牌品牌名称')).toMatchObject({ value: '', disabled: false })
  expect(app.text()).not.toContain('远方')
})

test('after the payment the back key closes the dialog and opens the list too', async () => {
  const app = await sendAgain({})
  expect(await app.answer('立即支付')).toContain('收取您 1元费用')
  await app.tap('支付')
  expect(app.dialog()).toContain('支付成功')
  await app.back()
  expect(app.top().route).toBe('pages/mine/brand/applyList/applyList')
  expect((await $user.reloadUserWalletInfo()).accountBalance).toBe('1285.50')
})

test('a switch changes only after the server has saved the value', async () => {
  const app = await openApp('/pages/mine/brand/brand')
  const isOn = () => app.wrapper.get('[aria-label=吊牌回收]').attributes('aria-checked')
  server.refuse('BrandLabel/edit', { msg: '稍后再试' })
  // The refusal covers the first round, so the switch stays at 'false' although the user
  // confirmed. The second round is accepted and gives 'true'.
  for (const expected of ['false', 'true']) {
    await app.tap('吊牌回收', { nth: 0 })
    expect(await app.answer('确定')).toContain('是否设置当前吊牌进行回收？')
    expect(isOn()).toBe(expected)
  }
  expect(app.sent('BrandLabel/edit').at(-1)).toEqual({ id: 1, is_recovery: 1 })
})
