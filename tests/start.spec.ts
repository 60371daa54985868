import type { Page } from '@playwright/test'
import { CODE, expect, logIn, opened, passCaptcha, test, toast } from './fixtures'

/** Expects the home tab with no page above it. */
async function expectHome(page: Page) {
  await opened(page, 'pages/tabbar/home/home')
  await expect(page.getByRole('navigation').getByText('首页')).toHaveAttribute('aria-current', 'page')
}
const token = (page: Page) => page.evaluate(() => localStorage.getItem('storageKey__Tolvo_token'))

test('the app starts on the home tab and returns there after a login', async ({ page }) => {
  await page.goto('/')
  await expectHome(page)
  await logIn(page)
  await expectHome(page)
  expect(await token(page)).toBeTruthy()
})

test('a new user types a wrong captcha, then registers and is logged in', async ({ page }) => {
  await page.goto('/')
  await expectHome(page)
  await page.goto('/#/pages/account/login/password')
  const login = await opened(page, 'pages/account/login/password')
  await login.getByText('新用户注册').tap()
  const form = await opened(page, 'pages/account/register/register')
  await form.getByPlaceholder('请输入手机号').fill('13700137000')
  await form.getByPlaceholder('请输入密码').fill('abc12345')
  await form.getByText('获取验证码').tap()

  const captcha = await opened(page, 'pages/account/messageVerity/messageVerity')
  const picture = captcha.getByAltText('图片验证码')
  const misread = await picture.getAttribute('src')
  await captcha.getByPlaceholder('请输入图片验证码').fill('0000')
  await captcha.getByText('确认').tap()
  await expect(toast(page)).toHaveText('系统:图形验证码错误')
  await expect(picture).not.toHaveAttribute('src', misread!)
  await passCaptcha(page)

  await opened(page, 'pages/account/register/register')
  await expect(form.getByText(/^\d+ s$/)).toBeVisible()
  await form.getByPlaceholder('请输入验证码').fill(CODE)
  await form.getByText('我已阅读并同意').tap()
  await form.getByText('注 册').tap()
  await expect(toast(page)).toHaveText('注册成功！')
  await expectHome(page)
  expect(await token(page)).toBeTruthy()
})

test.describe('in a web view before version 75', () => {
  test.use({
    userAgent: 'Mozilla/5.0 (Linux; Android 9; wv) AppleWebKit/537.36 Version/4.0 Chrome/74.0.3729.0 Mobile',
  })
  test('the app says what to update, and does not start', async ({ page, server }) => {
    // The page stops loading, so it has no load event.
    await page.goto('/', { waitUntil: 'commit' })
    await expect(page.getByText('手机的网页组件版本过低')).toBeVisible()
    // The app would have replaced the message by now.
    await page.waitForTimeout(2000)
    await expect(page.locator('#app')).toContainText('Android System WebView')
    expect(server.control.requests('')).toEqual([])
  })
})
