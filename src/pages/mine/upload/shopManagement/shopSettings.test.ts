// @vitest-environment jsdom
import { describe, expect, test } from 'vitest'
import { safeEval } from '@/common/formula'
import { profitFormula } from '@/components/zrmrv/upload/common/common'
import type { ManagedShop } from '@/project/records/shopSettings'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { autoBody, autoFault, toAutoForm } from './setConfig/autoConfig'
import { checkCate, tickOf, toggle, toTree } from './setConfig/categoryTree'
import { createFormula, exampleOf, readFormula, storedFormula } from './setConfig/profitFormula'

const FOLDER = '/pages/mine/upload/shopManagement'

const aShop = (more: Partial<ManagedShop> = {}): ManagedShop => ({
  id: 11,
  shop_id: 8101,
  shop_name: '晓晓',
  pt_id: 1,
  is_default: 0,
  brand: '',
  template_name: '',
  ...more,
})

const openSettings = (name: 'setConfig' | 'setAutoConfig', shop: ManagedShop) =>
  openApp(`${FOLDER}/setConfig/${name}`, {
    query: { platform: shop.pt_id, type: 1, shopId: shop.id },
    before: () => $user.savePlatformShopContent(shop),
  })

describe('the profit formula', () => {
  test.each([
    [0, '批发价 + 5@@{"param":5}', '20 + 5元 = 25.00 元', 51],
    [1, '批发价 * 120/100@@{"modulus":120}', '20 * 120% = 24.00 元', 55.2],
    [2, '批发价 * 120/100 + 5@@{"param":5,"modulus":120}', '20 * 120% + 5元 = 29.00 元', 60.2],
    [3, '(批发价 + 5) * 120/100@@{"param":5,"modulus":120}', '(20 + 5元) * 120% = 30.00 元', 61.2],
    [
      4,
      '(批发价 + 5) * 120/100 + 3@@{"param1":5,"modulus":120,"param2":3}',
      '(20 + 5元) * 120% + 3元 = 33.00 元',
      64.2,
    ],
  ])('of type %i is stored as %s', (type, lirun_formula, example, priceAt46) => {
    const formula = createFormula(type, { param: 5, param1: 5, param2: 3, modulus: 120 })
    expect([storedFormula(formula), exampleOf(formula)]).toEqual([lirun_formula, example])
    expect(readFormula({ lirun_formula, def_lirun_formula_type: String(type) })).toEqual({
      formula,
      understood: true,
    })
    expect(safeEval(profitFormula({ lirun_formula, lirun: 0 }).replace('批发价', '46'))).toBeCloseTo(
      priceAt46,
    )
  })

  test('takes an older profit, and the default for a stored 0', () => {
    const values = (config: object) => readFormula({ def_lirun_formula_type: 3, ...config }).formula.values
    expect(values({ lirun_formula: null, lirun: '8.00' })).toEqual({ param: 8, modulus: 100 })
    expect(values({ lirun_formula: '@@{"param":2,"modulus":0}' })).toEqual({ param: 2, modulus: 100 })
  })

  test.each([
    { lirun_formula: '批发价 + 30@@{oops', def_lirun_formula_type: 0 },
    { lirun_formula: '批发价 + 5@@{"param":"5元"}', def_lirun_formula_type: 0 },
    { lirun_formula: '批发价 * 2@@{"times":2}', def_lirun_formula_type: 9 },
  ])('that cannot be read is saved as it was: %o', async (up_goods_config) => {
    const app = await openSettings('setConfig', aShop({ up_goods_config }))
    await app.type('输入品牌', '云裳')
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([{ brand: '云裳', ...up_goods_config }])
  })
})

describe('the defaults', () => {
  test('show without the templates that are not to be had, and keep the stored ones', async () => {
    server.reply('getTemplateList', [])
    server.fail('getComponentTemplate')
    const stored = { template_id: 4102, size_info_template_id: 7 }
    const app = await openSettings('setConfig', aShop({ id: 41, pt_id: 4, ...stored }))
    expect(app.text()).not.toMatch(/运费模版|尺寸模版/)
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([stored])
  })

  test('send the stored formula where it does not show', async () => {
    const app = await openSettings(
      'setConfig',
      aShop({ id: 61, pt_id: 6, up_goods_config: { lirun_formula: '' } }),
    )
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([{ lirun_formula: '' }])
  })

  test('drop a size template that the shop no longer has', async () => {
    const app = await openSettings('setConfig', aShop({ id: 41, pt_id: 4, size_info_template_id: 7 }))
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([{ size_info_template_id: '' }])
  })

  test('of a closed shop lead back', async () => {
    const app = await openSettings('setConfig', aShop({ id: 13 }))
    expect(await app.answer('确定')).toContain('店铺授权已被关闭，请重新授权后再使用！')
    expect(app.toasts()).toEqual([])
    expect(app.routes()).toHaveLength(1)
  })

  test('keep their watermark when its save fails, and the sheet keeps what was entered', async () => {
    const app = await openSettings('setConfig', aShop({ up_goods_config: { def_water_image: '/a.png' } }))
    await app.tap('水印图')
    await app.tap('删除图片')
    server.fail('setUpGoodsConfig')
    await app.tap('确定')
    expect(app.text()).toContain('水印图已设置')
    await app.tap('确定')
    expect(app.sent('setUpGoodsConfig')).toMatchObject([{ def_water_image: '' }, { def_water_image: '' }])
    expect(app.text()).toContain('水印图未设置')
  })
})

describe('the category tree', () => {
  const node = (id: number, ...children: { id: number; cate_name: string }[]) => ({
    id,
    cate_name: `类${id}`,
    children,
  })

  test.each([
    [[], 'none', [3, 4]],
    [[4, 9], 'some', [4, 9, 3]],
    [[9, 4, 3], 'all', [9]],
  ])('with %j chosen a parent is ticked "%s", and a tap passes a disabled leaf', (chosen, tick, after) => {
    const top = toTree([node(1, node(2, node(3), node(4)), node(5))], 1)[0]!
    top.children[1]!.disabled = true
    expect([tickOf(top, new Set(chosen)), toggle(top, chosen)]).toEqual([tick, after])
  })

  test("on Douyin is closed where the shop's own ids do not lead", async () => {
    const tree = toTree([node(4, node(1, node(11), node(12)), node(2, node(21)))], 4)
    const open: Record<string, { id: number; dy_cate_id: string }[]> = {
      0: [{ id: 900, dy_cate_id: '1' }],
      900: [{ id: 901, dy_cate_id: '12' }],
    }
    await checkCate(tree, (p_id) => Promise.resolve(open[p_id] ?? []))
    const closed = tree.flatMap((top) => [top, ...top.children]).filter(({ disabled }) => disabled)
    expect(closed.map(({ id }) => id)).toEqual([11, 2])
  })
})

describe('the daily upload', () => {
  test.each<[Partial<ManagedShop>, boolean, string]>([
    [{ is_set_price_range: 1, max_price: '.' }, true, '请输入价格最大值！'],
    [{ is_set_price_range: 1, min_price: '10.001', max_price: '10.009' }, true, '价格最小值不能大于最大值！'],
    [{ select_seller_type: 1, screen_out_shop: ',0,' }, true, '请选择至少一个档口！'],
    [{ select_seller_type: 1 }, false, ''],
  ])('%o, stall rows shown %s: "%s"', (fields, showsSellers, fault) => {
    expect(autoFault(toAutoForm(aShop(fields), 1, []), showsSellers)).toBe(fault)
  })

  test('sends no prices and no stalls that are switched off', () => {
    const shop = aShop({
      max_price: 9,
      screen_out_shop: '5,6',
      selelct_goods_cate: '7,0,8',
      auto_copy_goods_count: 0,
    })
    expect(autoBody(toAutoForm(shop, 1, []), shop)).toMatchObject({
      max_price: 0,
      screen_out_shop: '',
      selelct_goods_cate: '7,8',
      auto_copy_goods_count: 1,
      auto_start_time: undefined,
    })
  })

  test("is saved with the chosen stalls, and leaves the user's defaults alone", async () => {
    const app = await openSettings('setAutoConfig', aShop({ select_seller_type: 2, auto_start_time: 3725 }))
    expect(app.text()).toContain('01:02:05')
    await app.tap('点击选取')
    await app.tap('全选')
    await app.tap('确定')
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([
      { shop_id: 11, screen_out_shop: expect.stringMatching(/^\d+,\d+/) as string },
    ])
    expect(app.sent('setUpGoodsConfig')).toEqual([])
  })
})

test('a shop is deleted by its own id, and without a shop the page is left', async () => {
  const app = await openApp(`${FOLDER}/shopManagement`, { query: { platform: 3, type: 1 } })
  expect(app.text()).not.toContain('品牌:')
  for (const near of ['晓晓服饰专营店', '晓晓京东小店']) {
    await app.tap('删除', { near })
    await app.answer('确定')
  }
  expect(app.sent('delShop')).toEqual([8301, 8302].map((shop_id) => ({ shop_id, pt_id: 3 })))
  expect(await app.answer('退出页面')).toContain('”京东上货“')
  expect(app.routes()).toHaveLength(1)
})
