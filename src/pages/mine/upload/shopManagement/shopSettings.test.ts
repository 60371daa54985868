// @vitest-environment jsdom
import { describe, expect, test } from 'vitest'
import { safeEval } from '@/common/formula'
import { profitFormula } from '@/components/zrmrv/upload/common/common'
import { $api } from '@/project/api'
import type { ManagedShop, ShopSettingsBody } from '@/project/records/shopSettings'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { loadListingShops } from '../useUploadShops'
import { autoBody, validateAutoForm, toAutoForm } from './setConfig/autoConfig'
import { checkCate, readTicks, toggle, toTree } from './setConfig/categoryTree'
import { createFormula, describeFormula, readFormula, storeFormula } from './setConfig/profitFormula'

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

const savedShop = async (id: number) =>
  (await loadListingShops(1, 1)).data.find((shop) => shop.id === id) as ManagedShop

/** Sets these fields on the server, then saves the page without a change. Returns the shop before and after that. */
async function saveUntouched(
  name: 'setConfig' | 'setAutoConfig',
  fields: ShopSettingsBody,
): Promise<ManagedShop[]> {
  const app = await openApp(`${FOLDER}/setConfig/${name}`, {
    query: { platform: 1, type: 1, shopId: 11 },
    async before() {
      await $api.upload.saveShopUploadConfig({ pt_id: 1, shop_id: 11, ...fields })
      await $user.savePlatformShopContent(await savedShop(11))
    },
  })
  for (const { element } of app.wrapper.findAll('input')) {
    element.focus()
    element.blur()
  }
  const before = await savedShop(11)
  await app.tap('确认修改')
  expect(app.toast()).toBe('修改成功！')
  // These fields count the remaining seconds.
  const clocks = { expires_in: 0, sh_expires_in: 0, dd_expires_in: 0 }
  return [before, await savedShop(11)].map((shop) => ({ ...shop, ...clocks }))
}

test.each<['setConfig' | 'setAutoConfig', string, ShopSettingsBody]>([
  [
    'setConfig',
    'a formula that does not match its type, and no stock',
    {
      lirun_formula: '批发价 * 120/100 + 5@@{"param":5,"modulus":120}',
      def_lirun_formula_type: 0,
      store: 0,
      upload_mode: 2,
    },
  ],
  [
    'setConfig',
    'parameters that the number boxes do not accept',
    { lirun_formula: '批发价 * 80/100 + 2.5@@{"param":2.5,"modulus":80}', def_lirun_formula_type: 2 },
  ],
  [
    'setConfig',
    'a formula that has none of the types',
    { lirun_formula: '批发价 * 2 - 1@@{"times":2}', def_lirun_formula_type: 9 },
  ],
  [
    'setAutoConfig',
    'a site that can not be chosen in the app',
    {
      auto_site_id: 7,
      auto_start_time: 3725,
      auto_copy_goods_count: 7,
      is_set_price_range: 1,
      min_price: 0,
      max_price: 99.5,
      select_seller_type: 2,
      screen_out_shop: '5,6',
      selelct_goods_cate: '8,7',
    },
  ],
])('%s saved without a change keeps %s', async (name, _, fields) => {
  const [before, after] = await saveUntouched(name, fields)
  expect({ ...before, ...before.up_goods_config, def_upload_mode: undefined }).toMatchObject(
    Object.fromEntries(Object.entries(fields).filter(([key]) => key !== 'upload_mode')),
  )
  expect(after).toEqual(before)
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
  ])('of type %i is saved as %s, and recognised again', (type, lirun_formula, example, priceAt46) => {
    const formula = createFormula(type, { param: 5, param1: 5, param2: 3, modulus: 120 })
    const config = {}
    storeFormula(config, formula)
    expect(config).toEqual({ lirun_formula, def_lirun_formula_type: type })
    expect(describeFormula(config).example).toBe(example)
    expect(readFormula({ lirun_formula, def_lirun_formula_type: 0 })).toEqual(formula)
    expect(safeEval(profitFormula({ lirun_formula, lirun: 0 }).replace('批发价', '46'))).toBeCloseTo(
      priceAt46,
    )
  })

  test.each([
    [{ lirun: '8.00', def_lirun_formula_type: '3' }, 3, { param: 8, modulus: 100 }],
    [{ lirun: '8.00', def_lirun_formula_type: 1 }, 0, { param: 8 }],
    [{ lirun: 0, def_lirun_formula_type: 1 }, 1, { modulus: 100 }],
  ])('is derived from the older field `lirun` if none is saved: %o', (config, type, values) => {
    expect(readFormula({ lirun_formula: null, ...config })).toEqual({ type, values })
  })

  test('that has none of the types is shown as it is', async () => {
    const up_goods_config = { lirun_formula: '批发价 * 2@@{oops', def_lirun_formula_type: 0 }
    const app = await openSettings('setConfig', aShop({ up_goods_config }))
    expect(app.text()).toMatch(/商品利润批发价 \* 2.*20 \* 2 = 40\.00 元/)
  })
})

describe('the defaults', () => {
  test.each(['v1/user/setUpGoodsConfig', 'pt/shop/setConfig'])(
    'show the message if %s is refused',
    async (path) => {
      const app = await openSettings('setConfig', aShop())
      server.refuse(path, { msg: '繁忙' })
      await app.tap('确认修改')
      expect(app.toasts()).toEqual(['系统:繁忙'])
    },
  )

  test('can be edited if the templates can not be loaded, and keep the saved ones', async () => {
    server.reply('getTemplateList', [])
    server.fail('getComponentTemplate')
    const stored = { template_id: 4102, size_info_template_id: 7 }
    const app = await openSettings('setConfig', aShop({ id: 41, pt_id: 4, ...stored }))
    expect(app.text()).not.toMatch(/运费模版|尺寸模版/)
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([stored])
  })

  test('send the saved formula also if it is not shown', async () => {
    const app = await openSettings(
      'setConfig',
      aShop({ id: 61, pt_id: 6, up_goods_config: { lirun_formula: '' } }),
    )
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([{ lirun_formula: '' }])
  })

  test('remove a size template that the shop no longer has', async () => {
    const app = await openSettings('setConfig', aShop({ id: 41, pt_id: 4, size_info_template_id: 7 }))
    await app.tap('确认修改')
    expect(app.sent('pt/shop/setConfig')).toMatchObject([{ size_info_template_id: '' }])
  })

  test('of a closed shop can not be edited, and the page closes', async () => {
    const app = await openSettings('setConfig', aShop({ id: 13 }))
    expect(await app.answer('确定')).toContain('店铺授权已被关闭，请重新授权后再使用！')
    expect(app.toasts()).toEqual([])
    expect(app.routes()).toHaveLength(1)
  })

  test('keep their watermark if saving a new one fails, and the sheet keeps what was entered', async () => {
    const app = await openSettings('setConfig', aShop({ up_goods_config: { def_water_image: '/a.png' } }))
    await app.tap('水印图')
    await app.tap('删除图片')
    server.fail('setUpGoodsConfig')
    await app.tap('确定')
    expect(app.toast()).toContain('未收到服务器回复')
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
  ])(
    'with %j chosen, the parent has the tick "%s", and a tap skips a closed category',
    (chosen, tick, after) => {
      const tree = toTree([node(1, node(2, node(3), node(4)), node(5))], 1)
      const closed = new Set([5])
      expect([readTicks(tree, new Set(chosen), closed)(tree[0]!), toggle(tree[0]!, chosen, closed)]).toEqual([
        tick,
        after,
      ])
    },
  )

  test('on Douyin closes the categories that the shop does not have', async () => {
    const tree = toTree([node(4, node(1, node(11), node(12)), node(2, node(21)))], 4)
    const open: Record<string, { id: number; dy_cate_id: string }[]> = {
      0: [{ id: 900, dy_cate_id: '1' }],
      900: [{ id: 901, dy_cate_id: '12' }],
    }
    const closed: number[] = []
    await checkCate(
      tree,
      (p_id) => Promise.resolve(open[p_id] ?? []),
      (ids) => closed.push(...ids),
    )
    expect(closed).toEqual([2, 11])
  })
})

describe('the daily upload', () => {
  test.each<[Partial<ManagedShop>, boolean, string]>([
    [{ is_set_price_range: 1, max_price: '.' }, true, '请输入价格最大值！'],
    [{ is_set_price_range: 1, min_price: '10.001', max_price: '10.009' }, true, '价格最小值不能大于最大值！'],
    [{ select_seller_type: 1, screen_out_shop: ',0,' }, true, '请选择至少一个档口！'],
    [{ select_seller_type: 1 }, false, ''],
  ])('%o, with rows for the stalls %s: "%s"', (fields, showsSellers, fault) => {
    expect(validateAutoForm(toAutoForm(aShop(fields), 1, []), showsSellers)).toBe(fault)
  })

  test('sends prices and stalls only if they are switched on', () => {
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

  test("is saved with the chosen stalls, and does not change the user's defaults", async () => {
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

test('a shop is deleted by `shop_id`, and without a shop the page closes', async () => {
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
