// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { useGoodsSearch } from '@/components/goodsSearch/goodsSearch'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo } from '@/testing/demo'
import { openPart } from '@/testing/part'

const LIST = '/pages/e-commerce/dropshipping/order/order'
const near = (serial: number) => ({ near: `订单号: ${douyinOrderNo(serial)}` })
const openList = () => openApp(LIST, { query: { platform: 4, skugl: 0 } })

test('when the refresh after a new binding fails, the former goods are not shipped', async () => {
  const app = await openList()
  await app.tap('永久绑定', near(6))
  server.fail('ptOrder/getList')
  await app.emit('reloadDatas', 0, {})
  await app.back()
  await app.tap('代发', near(6))
  expect(app.toast()).toBe('检测到有订单的商品未绑定代发商品，请绑定好后再下单！')
  expect($user.getSubmitOrderContent(4)).toBeFalsy()
})

/** The rows are asked for again without a mask. */
async function saveRemark(app: Screen): Promise<void> {
  await app.tap(/^商家备注/, near(6))
  await app.type('请输入卖家备注', '加急')
  await app.tap('提交')
}

test.each([
  ['临时修改地址', [{ shipping_name: '林婉清' }]],
  ['临时修改', [1, { gl_info: { gl_info: [] } }]],
])('%s is not reported as done when the rows were replaced meanwhile', async (button, answer) => {
  const app = await openList()
  const release = server.hold('ptOrder/getList')
  await saveRemark(app)
  await app.tap(button, near(6))
  release()
  await app.settle()
  await app.emit('reloadDatas', ...answer)
  await app.back()
  expect(app.dialog()).toContain('本次修改未生效')
})

test('rows that come after the shops have failed leave the panel, whose button brings the controls back', async () => {
  const app = await openList()
  await app.tap('店铺/同步')
  server.fail('pt/shop/getList')
  const release = server.hold('ptOrder/getList')
  await app.tap('确 定')
  release()
  await app.settle()
  await app.tap('重新加载')
  expect(app.text()).toContain('前往代发')
})

test("a search that ends after the results were cleared for another site doesn't show the former site's goods", async () => {
  const { app, part: search } = await openPart(() => useGoodsSearch({ site: () => 'www', picture: () => '' }))
  search.terms.goodsSn = '1'
  await search.search()
  expect(search.rows).not.toEqual([])

  const release = server.hold('getGoodsList')
  const searching = search.search()
  await app.settle()
  search.show()
  release()
  await searching
  expect(search.rows).toEqual([])
})
