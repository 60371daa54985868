import type { Locator } from '@playwright/test'
import { expect, opened, openHome, stroke, test } from './fixtures'

/** The middle of what is shown, once it stands still. */
async function middleOf(shown: Locator) {
  await shown.tap({ trial: true })
  const { x, y, width, height } = (await shown.boundingBox())!
  return [x + width / 2, y + height / 2] as const
}

test('from market to market, into a goods page and back to the same place', async ({ page, server }) => {
  const home = await openHome(page)

  const isShown = (market: string) => expect(home.getByRole('tab', { selected: true })).toHaveText(market)
  /** The markets that goods have been asked for. */
  const asked = () => server.control.requests('getTjGoodsList').map(({ headers }) => headers.site)
  const feeds = home.locator('.ph-pager__page')

  await test.step('a swipe leads to the next market and back', async () => {
    /** Strokes over the menu: other parts of a feed take them for themselves. */
    const swipe = async (feed: number, from: number, to: number) => {
      const [, y] = await middleOf(feeds.nth(feed).getByText('全部分类'))
      await stroke(page, [from, y], [to, y])
    }
    await swipe(0, 330, 60)
    await isShown('杭州')
    await swipe(1, 60, 330)
    await isShown('广州')
    await middleOf(feeds.first().getByText('全部分类'))
    expect(asked()).toEqual(['www', 'hz'])
  })

  await test.step('the markets are put in another order, and one is chosen', async () => {
    const all = home.getByRole('button', { name: /全部$/ })
    await all.tap()
    const switcher = await opened(page, 'pages/common/changeSites/changeSites')
    const market = (name: string) => switcher.getByRole('button', { name })
    await switcher.getByText('编辑顺序').tap()
    const first = await middleOf(market('广州'))
    await stroke(page, await middleOf(market('濮院')), [first[0] + 20, first[1] + 20])
    await expect.poll(() => middleOf(market('濮院'))).toEqual(first)
    // The browser may drop a tap that follows a stroke.
    const done = switcher.getByText('编辑完成')
    await expect(async () => {
      if (await done.isVisible()) await done.tap({ timeout: 1000 })
      await expect(switcher.getByText('编辑顺序')).toBeVisible({ timeout: 1000 })
    }).toPass()
    await switcher.getByLabel('关闭').tap()
    await isShown('广州')
    await expect(home.getByRole('tab')).toContainText(['濮院', '广州', '杭州'])
    await all.tap()
    await market('濮院').tap()
    await isShown('濮院')
  })

  await test.step('a goods page leaves the home where it was', async () => {
    const feed = feeds.first()
    // The last part above the goods.
    await expect(feed.getByText('视频好货')).toBeVisible()
    const card = feed.locator('.goods-cell').first()
    await card.tap({ trial: true })
    const number = (await card.getByText('货号').textContent())!
    const place = await card.boundingBox()
    const before = asked()
    await card.tap()
    const details = await opened(page, 'pages/goods/details/details')
    await expect(details.getByText(number)).toBeVisible()
    // Or its rows would show through on other tabs.
    await expect(page.locator('.goods-cell').first()).toHaveCSS('visibility', 'hidden')
    await details.getByLabel('返回').tap()
    await expect.poll(() => card.boundingBox()).toEqual(place)
    expect(asked()).toEqual(before)
  })

  await test.step('columns far from the screen get their pictures back when they come near', async () => {
    const rank = feeds.first().locator('.shop-rank')
    const winner = rank.locator('.shop-rank_shop--1')
    await feeds
      .first()
      .locator('.zr-list__box')
      .evaluate((list) => list.scrollBy(0, 1000))
    await expect(winner).toBeHidden()
    await rank.scrollIntoViewIfNeeded()
    await expect(winner).toBeVisible()
  })
})

test('at the very first start, columns that come late push no goods across the screen', async ({
  page,
  server,
}) => {
  const columns = ['getIndexCache', 'getShopList', 'getGoodsList', 'getActivityGoodsList']
  const releases = columns.map((call) => server.control.hold(`v1/${call}`, 9))
  await page.goto('/')
  // The markets beside it keep their room until they are shown.
  const feed = (await opened(page, 'pages/tabbar/home/home')).locator('.ph-pager__page').first()
  const goods = feed.locator('.goods-cell').first()
  await expect(goods).toBeAttached()
  await expect(feed.locator('.feed-columns_room--rank')).toBeAttached()
  await expect(goods).not.toBeInViewport()
  for (const release of releases) release()
  await expect(feed.locator('.feed-columns_room')).toHaveCount(0)
})
