/*
 * Drives the account pages in a browser through a change of nickname and then of mobile number.
 * The steps depend on each other: confirming the new number leads to the home tab, and the second
 * login uses that number. The last checks then find both changes under the new login.
 */
import { CODE, expect, logIn, opened, passCaptcha, test, toast } from './fixtures'

const ACCOUNT = '/#/pages/account/setter/setter'
const NICKNAME = '晓晓的新店'
const MOBILE = '13900139000'

test('a new nickname and a new mobile number are saved', async ({ page }) => {
  await logIn(page)
  await page.goto(ACCOUNT)
  const account = await opened(page, 'pages/account/setter/setter')

  await account.getByText('昵称').tap()
  const nickname = await opened(page, 'pages/account/resetName/resetName')
  await expect(nickname.getByPlaceholder('请输入昵称')).toHaveValue('陈晓的小店')
  await nickname.getByPlaceholder('请输入昵称').fill(NICKNAME)
  await nickname.getByText('确认修改').tap()
  await expect(toast(page)).toHaveText('修改成功！')
  await nickname.getByLabel('返回').tap()
  await opened(page, 'pages/account/setter/setter')
  // `account` is a lazy locator, so it looks the text up anew after the return.
  await expect(account.getByText(NICKNAME)).toBeVisible()

  await account.getByText('手机').tap()
  const mobile = await opened(page, 'pages/account/resetMobile/resetMobile')
  await mobile.getByPlaceholder('请输入手机号').fill(MOBILE)
  const codes = mobile.getByPlaceholder('请输入验证码')
  // Both code fields share a placeholder, so `row` picks the field: 0 for the first code
  // requested, 1 for the second.
  for (const row of [0, 1]) {
    // After a tap the button shows a countdown, so the next "获取验证码" is the other one.
    await mobile.getByText('获取验证码').first().tap()
    await passCaptcha(page)
    await opened(page, 'pages/account/resetMobile/resetMobile')
    await codes.nth(row).fill(CODE)
  }
  await mobile.getByText('确认绑定').tap()
  const notice = page.getByRole('alertdialog')
  await expect(notice).toContainText('绑定手机号成功，请重新登录！')
  await notice.getByText('确认').tap()
  await opened(page, 'pages/tabbar/home/home')

  await logIn(page, MOBILE)
  await opened(page, 'pages/tabbar/home/home')
  await page.goto(ACCOUNT)
  await opened(page, 'pages/account/setter/setter')
  // Going to an address that differs only after the `#` doesn't load the document again. The
  // reload does, so the values checked below can't come from the memory of the running app.
  await page.reload()
  const again = await opened(page, 'pages/account/setter/setter')
  await expect(again.getByText(NICKNAME)).toBeVisible()
  await expect(again.getByText(MOBILE)).toBeVisible()
})
