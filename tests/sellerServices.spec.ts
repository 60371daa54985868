/*
 * Tests two paid or priced applications of a seller, hang tags and stall discounts, and the scroll
 * position between steps of the discount form. Both kinds of application need a picture, which one
 * helper adds. Each full application is followed past its submission: the tags to payment from the
 * list, the discount to a later change of price.
 */
import type { Locator, Page } from '@playwright/test'
import {
  answerDialog,
  balanceOf,
  choosePhoto,
  expect,
  opened,
  openRoute,
  startLoggedIn,
  test,
  toast,
} from './fixtures'

const DISCOUNTS = 'pages/mine/sellersDiscount'

async function addPicture(page: Page, form: Locator) {
  // Taps the last button of the field, then waits for the picture to show, so that the form is not
  // sent before it has one.
  await choosePhoto(page, form.locator('.zr-picture-field').getByRole('button').last())
  await expect(form.locator('.zr-picture-field img').first()).toBeVisible()
}

test('an application for hang tags is paid later from the list', async ({ page, server }) => {
  await startLoggedIn(page, server)
  // Read before applying, to compare with the balance after payment.
  const balance = await balanceOf(server)
  await (await openRoute(page, 'pages/mine/brand/brand')).getByText('+ 添加吊牌申请').tap()
  const form = await opened(page, 'pages/mine/brand/apply/apply')
  await addPicture(page, form)
  await form.getByPlaceholder('请输入吊牌品牌名称').fill('新牌子')
  await form.getByLabel('数量', { exact: true }).fill('15')
  await form.getByPlaceholder('请输入快递单号').fill('7531001')
  await form.getByText('请选择快递公司').tap()
  await form.getByRole('button', { name: '确定' }).tap()
  await form.getByText('提交申请').tap()
  // Fifteen tags cost 1.5 yuan; payment is put off here, so the list must offer it again.
  await answerDialog(page, '稍后再付', '收取您 1.5元费用')

  const list = await opened(page, 'pages/mine/brand/applyList/applyList')
  const row = list.locator('.zr-card', { hasText: '新牌子' })
  await row.getByText('支付申请').tap()
  await answerDialog(page, '立即支付', '1.5元')
  await list.locator('.zr-pay').getByText('支付', { exact: true }).tap()
  await expect(toast(page)).toHaveText('支付成功！')
  await expect(row).toContainText('待入库')
  // The balance is counted in hundredths of a yuan: 1.5 yuan is 150.
  expect(await balanceOf(server)).toBe(balance - 150)
})

test('the next page of goods and the second step start scrolled to the top', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const form = await openRoute(page, `${DISCOUNTS}/apply/apply`)
  await form.getByText('搜索', { exact: true }).tap()
  await form.getByText('下一页').tap()
  // The page counter shows that the second page has arrived; the first page's tiles would make the
  // next check meaningless.
  await expect(form.getByText(/^2 \/ /)).toBeVisible()
  await expect(form.locator('.goods-tile').first()).toBeInViewport()
  // Tapping the 23rd tile scrolls the form down, so the next step really has to return to the top.
  await form.locator('.goods-tile').nth(22).tap()
  await form.getByText('下一步,设置优惠').tap()
  await expect(form.locator('.zr-card').getByText('选择商品')).toBeInViewport()
})

test('an application for a stall discount is sent and changed', async ({ page, server }) => {
  await startLoggedIn(page, server)
  await (await openRoute(page, `${DISCOUNTS}/sellersDiscount`)).getByText('+ 新增申请').tap()
  const form = await opened(page, `${DISCOUNTS}/apply/apply`)
  await form.getByPlaceholder('请输入商品货号').fill('M1-3463')
  await form.getByText('搜索', { exact: true }).tap()
  await form.locator('.goods-tile').first().tap()
  await form.getByText('下一步,设置优惠').tap()
  // Ticks the first two wholesale prices, one after the other, so the bulk price below applies to
  // both.
  for (const at of [0, 1])
    await form
      .getByText(/^批发价:/)
      .nth(at)
      .tap()
  await form.getByPlaceholder('输入统一优惠价格').fill('39.9')
  await form.getByText('批量设置勾选项').tap()
  await addPicture(page, form)
  await form.getByPlaceholder('请输入申请备注').fill('每月五百件')
  await form.getByText('确定申请').tap()
  await answerDialog(page, '前往查看', '您的申请已提交')

  const details = await opened(page, `${DISCOUNTS}/details/details`)
  // Both ticked prices became 39.9; after the edit of the first one, exactly one shows 38.
  await expect(details.getByText('申请价格:￥39.9')).toHaveCount(2)
  await details.getByText('修改申请').tap()
  const editor = await opened(page, `${DISCOUNTS}/edit/edit`)
  await editor.getByPlaceholder('请输入优惠价').first().fill('38')
  await editor.getByText('确定修改').tap()
  await answerDialog(page, '返回查看')
  await expect(details.getByText('申请价格:￥38')).toHaveCount(1)
})
