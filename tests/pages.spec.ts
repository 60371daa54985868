/*
 * Drives the app's pages in a browser and checks how they close, reload and go back, and that a
 * stored login is used. Steps get a page's locator from `opened`, `openRoute` or `openHome` by its
 * route and then act inside that locator.
 */
import type { Locator, Page } from '@playwright/test'
import {
  answerDialog,
  drag,
  expect,
  opened,
  openHome,
  openRoute,
  startLoggedIn,
  tapTab,
  test,
} from './fixtures'

const HOME = 'pages/tabbar/home/home'

const swipeBack = (page: Page) => drag(page, [5, 400], [245, 400])

test('a page closes with the back arrow and with a swipe from the left edge', async ({ page }) => {
  const home = await openHome(page)
  for (const leave of [(list: Locator) => list.getByLabel('返回').tap(), () => swipeBack(page)]) {
    await home.getByRole('button', { name: '精选商品' }).tap()
    const list = await opened(page, 'pages/goods/list/list')
    await expect(list).toContainText('综合排序')
    // A busy browser may cancel a swipe: try again.
    await expect(async () => {
      // On a retry the page may already be gone. Leaving again would then wait for an arrow that
      // no longer exists, or swipe on the home tab.
      if (await list.count()) await leave(list)
      await expect(list).toHaveCount(0, { timeout: 2000 })
    }).toPass()
    await opened(page, HOME)
  }
})

test('a reload opens the same page again, and going back leads to the home tab', async ({ page }) => {
  const reason = '余额不足 100% & "立即充值" #1 a=b?'
  await page.goto(`/#/pages/common/error/pay?type=2&msg=${encodeURIComponent(reason)}`)
  // The first round checks the page as loaded from its address and reloads it. The second checks
  // the reloaded page and goes back, which is why the home tab is expected after the loop.
  for (const again of [() => page.reload(), () => page.goBack()]) {
    await expect((await opened(page, 'pages/common/error/pay')).getByText(reason)).toBeVisible()
    await again()
  }
  await opened(page, HOME)
  await page.goForward()
  await expect((await opened(page, 'pages/common/error/pay')).getByText(reason)).toBeVisible()
})

test('the app starts with the stored login, and tabs and dialogs work', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const goods = await openRoute(page, 'pages/goods/details/details', { id: 10001 })
  await goods.getByText('立即代发').tap()
  const sheet = goods.locator('.sku-popup')
  await sheet.getByText('M', { exact: true }).tap()
  await sheet.getByText('立即代发').tap()
  await answerDialog(page, '取消', '缺货')
  await expect(sheet).toBeVisible()

  await openHome(page)
  await expect(await tapTab(page, '我的')).toHaveAttribute('data-route', 'pages/tabbar/mine/mine')
})
