import type { CDPSession } from '@playwright/test'
import { expect, opened, test } from './fixtures'

const HOME = 'pages/tabbar/home/home'
const LIST = 'pages/goods/list/list'

const tapTwice = (touch: CDPSession, x: number, y: number) =>
  touch.send('Input.synthesizeTapGesture', { x, y, duration: 20, tapCount: 2 })

/** From the left edge to the middle. */
async function swipeBack(touch: CDPSession) {
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: places.map((x) => ({ x, y: 400 })) })
  await send('touchStart', 5)
  for (let x = 25; x <= 245; x += 20) await send('touchMove', x)
  await send('touchEnd')
}

test('double taps open and close one page, and a swipe from the edge leads back', async ({ page }) => {
  const touch = await page.context().newCDPSession(page)
  await page.goto('/')
  const home = await opened(page, HOME)
  await home.getByLabel('关闭').tap()
  const button = home.getByRole('button', { name: '精选商品' })
  await button.tap({ trial: true })
  const { x, y } = (await button.boundingBox())!
  const above = page.locator('.page:not(.page-tab)')

  // Where the arrow is, the home tab has its search field.
  for (const leave of [() => tapTwice(touch, 20, 22), () => swipeBack(touch)]) {
    await tapTwice(touch, x + 5, y + 5)
    await opened(page, LIST)
    await expect(above).toHaveCount(1)
    await expect(above).not.toHaveClass(/page-arriving/)
    await leave()
    await opened(page, HOME)
    await expect(above).toHaveCount(0)
  }
})

test('a reload opens the page of the address again, and the way back leads home', async ({ page }) => {
  const reason = '余额不足 100% & "立即充值" #1 a=b?'
  await page.goto(`/#/pages/common/error/pay?type=2&msg=${encodeURIComponent(reason)}`)
  for (const again of [() => page.reload(), () => page.goBack()]) {
    await expect((await opened(page, 'pages/common/error/pay')).getByText(reason)).toBeVisible()
    await again()
  }
  await opened(page, HOME)
  await page.goForward()
  await expect((await opened(page, 'pages/common/error/pay')).getByText(reason)).toBeVisible()
})
