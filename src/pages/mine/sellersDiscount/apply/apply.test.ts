// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks } from '@/platform'
import { openApp, server } from '@/testing/app'

test('after a change of the site, the goods of the former site are not listed', async () => {
  const app = await openApp('/pages/mine/sellersDiscount/apply/apply')
  // Holds back the reply, so that the site changes while the search is still running.
  const release = server.hold('getGoodsList')
  await app.tap('搜索')
  // The mask ends before a slow search does.
  hideAllMasks()
  await app.tapInTurn(/^站点/, '杭州', '确定')
  expect(await app.answer()).toContain('切换站点将清空现有的数据')
  // The late reply arrives only now, when the site is already another one; it must neither list
  // goods nor lead to a second search.
  release()
  await app.settle()
  expect([app.sent('getGoodsList').length, app.text()]).toEqual([
    1,
    expect.stringContaining('请先搜索要申请优惠的商品'),
  ])
})
