// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { logIn, openApp, server } from '@/testing/app'

test('open sheets follow the goods when they are loaded again, and close when that fails', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await app.tap('产品参数')
  await app.tap('立即代发')
  expect(app.texts('.sku-popup')).toHaveLength(1)
  await logIn()
  expect(app.texts('.sku-popup')).toHaveLength(1)

  server.refuse('getGoodsInfo', { msg: '服务繁忙' })
  await logIn()
  expect(document.querySelectorAll('.zr-sheet')).toHaveLength(0)
  expect(app.text()).toContain('重新刷新')
})

test('only the SKU whose request got no reply needs a confirmation to be added again, also after a failed reload', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await app.tap('加入代发车')
  server.lose('cart/addNew')
  await app.tapAgain('加入代发车', { nth: -1 })
  await app.answer('知道了')
  await app.tap('XL')
  await app.tapAgain('加入代发车', { nth: -1 })
  expect([app.dialog(), app.toast()]).toEqual(['', '加入代发车成功！'])
  await app.tap('S')

  server.refuse('getGoodsInfo', { msg: '服务繁忙' })
  await logIn()
  await app.tap('重新刷新')
  await app.tap('加入代发车')
  await app.tapAgain('加入代发车', { nth: -1 })
  expect(app.dialog()).toContain('确定要再次提交吗？')
  expect(app.sent('cart/addNew')).toHaveLength(2)
})
