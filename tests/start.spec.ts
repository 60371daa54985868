import type { Page } from '@playwright/test'
import { expect, logIn, test, top } from './fixtures'

const LOGIN = '/#/pages/account/login/password'

/** Back on the tab that the app started with, with nothing open above it. */
async function isHome(page: Page) {
  await expect(page.getByRole('navigation').getByText('首页')).toHaveAttribute('aria-current', 'page')
  await expect(top(page)).toHaveAttribute('data-route', 'pages/tabbar/home/home')
}
const token = (page: Page) => page.evaluate(() => localStorage.getItem('storageKey__Tolvo_token'))

test('the app opens on the home tab and a login leads back there', async ({ page }) => {
  await page.goto('/')
  await isHome(page)
  await page.goto(LOGIN)
  await logIn(page)
  await expect(page.getByText('登录成功！')).toBeVisible()
  await isHome(page)
  expect(await token(page)).toBeTruthy()
})

test('a new user misreads the captcha, registers and is logged in', async ({ page }) => {
  await page.goto('/')
  await isHome(page)
  await page.goto(LOGIN)
  await top(page).getByText('新用户注册').tap()
  const form = page.locator('[data-route="pages/account/register/register"]')
  await form.getByPlaceholder('请输入手机号').fill('13700137000')
  await form.getByPlaceholder('请输入密码').fill('abc12345')
  await form.getByText('获取验证码').tap()

  const captcha = top(page).getByPlaceholder('请输入图片验证码')
  const picture = top(page).getByAltText('图片验证码')
  await expect(captcha).toBeVisible()
  const misread = await picture.getAttribute('src')
  await captcha.fill('0000')
  await top(page).getByText('确认').tap()
  await expect(page.getByText('系统:图形验证码错误')).toBeVisible()
  await expect(picture).not.toHaveAttribute('src', misread!)
  await picture.evaluate((image: HTMLImageElement) => image.decode())
  await captcha.fill(await page.evaluate(async () => (await fetch('/api/control/captcha')).text()))
  await top(page).getByText('确认').tap()

  await expect(form.getByText(/^\d+ s$/)).toBeVisible()
  await form.getByPlaceholder('请输入验证码').fill('123456')
  await form.getByText('我已阅读并同意').tap()
  await form.getByText('注 册').tap()
  await expect(page.getByText('注册成功！')).toBeVisible()
  await isHome(page)
  expect(await token(page)).toBeTruthy()
})
