// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { storage } from '@/platform'
import { openApp } from '@/testing/app'

const KEY = 'storageKey__Tolvo_history_goods'
/**
 * The price is a text because the stored value can also be a notice, such as '登录后查看', instead of a
 * number.
 */
const entry = (id: number, price: string) => ({
  id,
  price,
  title: `商品${id}`,
  goods_sn: 'A1',
  shop_name: '档口',
  goods_site_info: { site_name: '杭州' },
})

test('the history is read whenever the page is shown, and deleted goods stay deleted', async () => {
  const app = await openApp('/pages/mine/history/history', {
    before: () => storage.set(KEY, [entry(1, '9.5')]),
  })
  expect(app.text()).toMatch(/货号:A1.*￥\s*9\.5\s*\[杭州\]档口/)
  await app.tap('商品1')
  expect(app.top().query).toEqual({ id: '1' })
  // The storage changes while another page is on top, so entry 2 can come first only if returning
  // reads it again.
  storage.set(KEY, [entry(2, '登录后查看'), entry(1, '9.5')])
  await app.back()
  expect(app.texts('.zr-price')[0]).toBe('登录后查看')
  await app.tap('删除', { near: '商品1' })
  expect(storage.get(KEY)).toMatchObject([{ id: 2 }])
  await app.tap('清空历史')
  expect(storage.get(KEY)).toEqual([])
  expect(app.text()).toContain('无历史记录')
  expect(app.text()).not.toContain('清空历史')
})
