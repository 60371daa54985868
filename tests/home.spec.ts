import { centreOf, drag, expect, opened, openHome, test } from './fixtures'

test('the user swipes between markets, opens goods and returns to the same scroll position', async ({
  page,
  server,
}) => {
  const home = await openHome(page)

  const isShown = (market: string) => expect(home.getByRole('tab', { selected: true })).toHaveText(market)
  /** The markets whose goods have been requested. */
  const requested = () => server.control.requests('getTjGoodsList').map(({ headers }) => headers.site)
  const feeds = home.locator('.ph-pager__page')

  await test.step('swipe to the next market and back', async () => {
    /** Swipes on the menu, since other parts of the feed use swipes themselves. */
    const swipe = async (feed: number, from: number, to: number) => {
      const [, y] = await centreOf(feeds.nth(feed).getByText('全部分类'))
      await drag(page, [from, y], [to, y])
    }
    await swipe(0, 330, 60)
    await isShown('杭州')
    await swipe(1, 60, 330)
    await isShown('广州')
    await centreOf(feeds.first().getByText('全部分类'))
    expect(requested()).toEqual(['www', 'hz'])
  })

  await test.step('sort the markets and choose one', async () => {
    const all = home.getByRole('button', { name: /全部$/ })
    await all.tap()
    const switcher = await opened(page, 'pages/common/changeSites/changeSites')
    const market = (name: string) => switcher.getByRole('button', { name })
    await switcher.getByText('编辑顺序').tap()
    const first = await centreOf(market('广州'))
    await drag(page, await centreOf(market('濮院')), [first[0] + 20, first[1] + 20])
    await expect.poll(() => centreOf(market('濮院'))).toEqual(first)
    // The browser may ignore a tap after a drag: try again.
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

  await test.step('open goods and go back to the same scroll position', async () => {
    const feed = feeds.first()
    // Wait for the last column above the goods, which moves them down.
    await expect(feed.getByText('视频好货')).toBeVisible()
    const card = feed.locator('.goods-cell').first()
    await card.tap({ trial: true })
    const number = (await card.getByText('货号').textContent())!
    const place = await card.boundingBox()
    const before = requested()
    await card.tap()
    const details = await opened(page, 'pages/goods/details/details')
    await expect(details.getByText(number)).toBeVisible()
    // Covered pages must be hidden by inheritance; a row with its own `visibility` would stay visible.
    await expect(page.locator('.goods-cell').first()).toHaveCSS('visibility', 'hidden')
    await details.getByLabel('返回').tap()
    await expect.poll(() => card.boundingBox()).toEqual(place)
    expect(requested()).toEqual(before)
  })

  await test.step('columns that were scrolled out of view get their pictures back', async () => {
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

test('on the first start, columns that load late do not move the visible goods', async ({ page, server }) => {
  const columns = ['getIndexCache', 'getShopList', 'getGoodsList', 'getActivityGoodsList']
  const releases = columns.map((call) => server.control.hold(`v1/${call}`, 9))
  await page.goto('/')
  // Only the first market: the others keep placeholders until they are shown.
  const feed = (await opened(page, 'pages/tabbar/home/home')).locator('.ph-pager__page').first()
  const goods = feed.locator('.goods-cell').first()
  await expect(goods).toBeAttached()
  await expect(feed.locator('.feed-columns_room--rank')).toBeAttached()
  await expect(goods).not.toBeInViewport()
  for (const release of releases) release()
  await expect(feed.locator('.feed-columns_room')).toHaveCount(0)
})
