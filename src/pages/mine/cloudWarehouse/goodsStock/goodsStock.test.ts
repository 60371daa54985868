// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server, type Screen } from '@/testing/app'

const ROUTE = '/pages/mine/cloudWarehouse/goodsStock/goodsStock'
const SUPPLIERS = 'erpUserGoodsSupplier/getList'

/**
 * The supplier and goods number of each stock request, in the order sent, including the unfiltered
 * one at opening.
 */
const asked = (app: Screen) => app.sent('getGoodsStockNumGroup').map((one) => [one.sellers_id, one.goods_sn])

test('the stock is filtered by supplier and goods number; changing the site keeps only the number', async () => {
  const app = await openApp(ROUTE)
  await app.type('商品货号', 'YS')
  await app.tap('供应商')
  await app.tapInTurn('云裳制衣厂', '确定')
  expect(app.texts('.zr-card .zr-title')).toEqual(['云裳制衣厂'])
  // Confirming the supplier again sends nothing: the three requests below are the opening, the
  // first confirmation and the change of site.
  await app.tap('云裳制衣厂', { nth: 0 })
  await app.tap('确定')
  await app.tap('沙河')
  expect(asked(app)).toEqual([
    ['', ''],
    [301, 'YS'],
    ['', 'YS'],
  ])
  expect(app.text()).toContain('暂无云商品!')

  await app.tap('供应商')
  // Suppliers belong to a site, so they are loaded once for `www`, despite two uses of the picker,
  // and again for `sh`.
  expect(server.requests(SUPPLIERS).map(({ headers }) => headers.site)).toEqual(['www', 'sh'])
})

test('suppliers that failed to load are loaded again at the next tap', async () => {
  const app = await openApp(ROUTE)
  // Only one request is refused. The second tap succeeds because the failure isn't kept as an
  // empty list.
  server.refuse(SUPPLIERS, { msg: '繁忙' })
  await app.tap('供应商')
  expect(app.toast()).toBe('系统:繁忙')
  await app.tap('供应商')
  await app.tapInTurn('恒发服饰', '确定')
  expect(asked(app).at(-1)).toEqual([303, ''])
})

test('SKU rows expand at a tap and are collapsed after a reload', async () => {
  const app = await openApp(ROUTE)
  await app.tap('SKU库存信息（4）', { near: '货号: YS101' })
  expect(app.text()).toContain('库存: 40 件')
  // Searching with unchanged filters still reloads the list, which resets the expanded rows.
  await app.tap('搜索')
  expect(app.text()).not.toContain('库存: 40 件')
})
