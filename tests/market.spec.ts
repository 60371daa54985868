import { expect, opened, openHome, openRoute, startLoggedIn, tapTab, test, toast } from './fixtures'

test('the user opens a stall, searches its goods, opens one, and returns page by page', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  await openHome(page)
  const market = await tapTab(page, '市场')
  const site = market.getByRole('tab', { name: '杭州' })
  const listed = page.waitForResponse(
    (reply) => reply.url().includes('getShopList') && reply.request().headers().site === 'hz',
  )
  await site.tap()
  const { data } = (await (await listed).json()) as { data: { shop_name: string; is_colSeller: number }[] }
  const name = data.find((shop) => !shop.is_colSeller)!.shop_name
  const card = market.locator('.shop-cell').getByText(name, { exact: true })
  await card.tap()

  const stall = await opened(page, 'pages/shop/details/details')
  await expect(stall.locator('.shop-head')).toContainText(name)
  await expect(stall.locator('.shop-head')).toContainText('杭州站')
  const followers = Number(/关注 (\d+)/.exec(await stall.locator('.shop-head').innerText())![1])
  await stall.getByText('+关注').tap()
  await expect(toast(page)).toHaveText('已关注！')
  await expect(stall.locator('.shop-head')).toContainText(`关注 ${followers + 1}`)

  const title = await stall.locator('.goods-cell_title').first().innerText()
  await stall.getByText('搜索本店').tap()
  const search = await opened(page, 'pages/shop/details/search/search')
  await expect(search.getByPlaceholder('搜索本店')).toBeFocused()
  await search.getByPlaceholder('搜索本店').fill(title)
  await search.getByText('搜本店').tap()

  const found = await opened(page, 'pages/shop/details/goods/goods')
  await found.locator('.goods-cell').filter({ hasText: title }).first().tap()
  await expect(await opened(page, 'pages/goods/details/details')).toContainText(title)

  await page.goBack()
  await expect(found.locator('.search-bar')).toContainText(title)
  await page.goBack()
  await expect(stall.locator('.shop-head')).toContainText('已关注')
  await page.goBack()
  await expect(site).toHaveAttribute('aria-selected', 'true')
  await expect(card).toBeInViewport()
})

test("a stall's sticky menus do not move when the sort order changes", async ({ page }) => {
  const stall = await openRoute(page, 'pages/shop/details/details', { id: 1001 })
  const list = stall.locator('.zr-list__box')
  const first = stall.locator('.goods-cell_title').first()
  const before = await first.innerText()
  await list.evaluate((box) => box.scrollTo(0, 1500))
  await expect(stall.locator('.shop-head')).not.toBeInViewport()
  const pinned = await stall.getByText('价格').boundingBox()

  await stall.getByText('价格').tap()
  await expect(first).not.toHaveText(before)
  await expect(first).toBeInViewport()
  const height = await stall.locator('.shop-head').evaluate((head: HTMLElement) => head.offsetHeight)
  await expect.poll(() => list.evaluate((box) => box.scrollTop)).toBe(height)
  expect(await stall.getByText('价格').boundingBox()).toEqual(pinned)
})
