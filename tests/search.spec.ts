/*
 * Checks searching by words and by picture, and the passing of a signed link. The word search
 * carries one goods title from the results through history and favourites, so later steps rely on
 * the earlier visit. The picture search compares the market and Taobao results with the title from
 * the goods reply, then inspects the picture that was actually sent. Two helpers run in the
 * browser page, where images can be decoded and drawn.
 */
import type { Page } from '@playwright/test'
import {
  answerDialog,
  choosePhoto,
  expect,
  opened,
  openHome,
  openRoute,
  startLoggedIn,
  tapTab,
  test,
  toast,
} from './fixtures'

test('a search on another site; a result is added to the favourites, found in the history and removed', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  await (await openHome(page)).getByRole('search').tap()
  const search = await opened(page, 'pages/common/search/search')
  await search.getByPlaceholder('搜索商品关键字或货号').fill('连衣裙')
  await search.getByText('搜索', { exact: true }).tap()

  const results = await opened(page, 'pages/common/search/goods/goods')
  const first = results.locator('.goods-cell_title').first()
  const before = await first.innerText()
  await results.getByRole('tab', { name: '杭州' }).tap()
  // Reading the title before the tab has changed the results would pick goods of the former site.
  await expect(first).not.toHaveText(before)
  const title = await first.innerText()
  await first.tap()

  const details = await opened(page, 'pages/goods/details/details')
  await details.locator('.goods-bar').getByText('收藏').tap()
  await expect(toast(page)).toHaveText('已收藏！')
  await page.goBack()
  await results.locator('.search-bar_text').tap()
  // With an array, toHaveText also checks the number of chips, so the word is stored once and
  // nothing else is.
  await expect(search.locator('.search_chip')).toHaveText(['连衣裙'])
  await search.getByLabel('返回').tap()

  const mine = await tapTab(page, '我的')
  await mine.getByRole('button', { name: '浏览历史' }).tap()
  const history = await opened(page, 'pages/mine/history/history')
  // With an array, toContainText lets other rows stand beside the match.
  await expect(history.locator('.history-row')).toContainText([title])
  await expect(history).toContainText('[杭州]')
  await page.goBack()

  await mine.getByRole('button', { name: '收藏商品' }).tap()
  const favourites = await opened(page, 'pages/mine/collectGoods/collectGoods')
  const card = favourites.locator('.favourite').filter({ hasText: title })
  await expect(card).toBeVisible()
  await favourites.getByText('编辑').tap()
  await card.getByRole('checkbox').tap()
  await favourites.getByText('取消收藏').tap()
  await answerDialog(page, '确定', '取消收藏')
  await expect(toast(page)).toHaveText('取消收藏成功！')
  // Six remain after one was added and one removed; the next line shows that the right one went.
  await expect(favourites.locator('.favourite')).toHaveCount(6)
  await expect(card).toHaveCount(0)
})

/** The picture as a phone's camera would take it: larger than it is needed. */
async function photoOf(page: Page, address: string): Promise<Buffer> {
  // Stretches the image to a 1600 by 1600 square. The result leaves the browser as a data URL,
  // since evaluate returns serialisable values, and becomes bytes in Node.
  const photo = await page.evaluate(async (address) => {
    const image = new Image()
    image.src = address
    // Drawing before the image is decoded would leave the canvas blank.
    await image.decode()
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 1600
    canvas.getContext('2d')!.drawImage(image, 0, 0, 1600, 1600)
    return canvas.toDataURL('image/jpeg')
  }, address)
  // Drops the "data:image/jpeg;base64" part before the comma.
  return Buffer.from(photo.split(',')[1], 'base64')
}

/** The longer side in px. */
const sideOf = (page: Page, address: string) =>
  page.evaluate(async (address) => {
    const image = new Image()
    image.src = address
    await image.decode()
    // The natural size is that of the file itself, independent of any layout.
    return Math.max(image.naturalWidth, image.naturalHeight)
  }, address)

test('"搜同款" finds the same goods on the market and on Taobao, also with a cropped picture', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  // Starts listening before the page opens, as the reply could otherwise come and go unseen.
  const loaded = page.waitForResponse(/getGoodsInfo/)
  const details = await openRoute(page, 'pages/goods/details/details', { id: 10007 })
  const { data } = (await (await loaded).json()) as { data: { title: string; image_url: string } }
  await details.getByText('搜同款').tap()
  const pictures = await opened(page, 'pages/goods/details/image/image')
  await pictures.getByRole('checkbox').first().tap()
  await pictures.getByRole('button', { name: '搜同款' }).tap()

  const results = await opened(page, 'pages/common/search/image/image')
  await expect(results.locator('.goods-cell_title').first()).toHaveText(data.title)
  await results.getByRole('radio', { name: '淘宝' }).tap()
  await expect(results.locator('.taobao-cell_title').first()).toHaveText(data.title)

  await choosePhoto(page, results.getByLabel('更换图片'), await photoOf(page, data.image_url))
  // Created after the first Taobao search and before the crop is confirmed, so it catches the
  // reply to the new picture.
  const searched = page.waitForResponse(/searchTbGoods/)
  await page.locator('.ph-cropper').getByText('确定').tap()
  const reply = await searched
  expect(((await reply.json()) as { data: { title: string }[] }).data[0].title).toBe(data.title)
  // Each page of results sends the picture anew.
  const { img_base64 } = reply.request().postDataJSON() as { img_base64: string }
  // The chosen photo measures 1600 px, so 800 shows that it was scaled down before sending.
  expect(await sideOf(page, img_base64)).toBe(800)
  await results.locator('.taobao-cell').first().tap()
  const web = await opened(page, 'pages/common/webview/webview')
  await expect(web.locator('iframe')).toHaveAttribute('src', /\?item=\d+&from=search$/)
})

test('the signature in a link is sent unchanged, also after a reload', async ({ page }) => {
  // The steps are functions, so that each navigation starts after its request listener is in
  // place.
  for (const start of [
    () => page.goto('/#/pages/common/activity/intro?id=25&str=a+b%2Fc&sign=xy%3D=='),
    () => page.reload(),
  ]) {
    const request = page.waitForRequest(/sellerSign/)
    await start()
    // The values keep their escapes: decoding would turn %2F into a slash, and encoding again
    // would turn % into %25.
    expect((await request).postDataJSON()).toEqual({ id: '25', str: 'a+b%2Fc', sign: 'xy%3D==' })
    await opened(page, 'pages/common/activity/intro')
  }
})
