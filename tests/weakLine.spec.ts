/*
 * Plays a seller's session on a slow connection that drops out for a while. `weakenLine` throttles
 * the page and hands back switches for going offline and returning, and `takePhoto` makes image
 * files inside the browser. The steps share one page, so the throttling stays on from the goods
 * list to the photo upload.
 */
import type { Page } from '@playwright/test'
import { drag, expect, openRoute, startLoggedIn, tapWithFinger, test } from './fixtures'

/** Delays every request, like the line of a market hall. The rate is higher, since a phone needn't load the app's own files. */
async function weakenLine(page: Page) {
  const devTools = await page.context().newCDPSession(page)
  // Latency is in milliseconds and throughput in bytes per second. Both switches send the full set
  // of values, so coming back restores the slow line, not a fast one.
  const setLine = (offline: boolean) =>
    devTools.send('Network.emulateNetworkConditions', {
      offline,
      latency: 400,
      downloadThroughput: 250_000,
      uploadThroughput: 250_000,
    })
  await setLine(false)
  return { leave: () => setLine(true), restore: () => setLine(false) }
}

/** A photo of some 100 KB: noise can't be compressed well. */
async function takePhoto(page: Page, name: string) {
  const address = await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 400
    const context = canvas.getContext('2d')!
    const pixels = context.createImageData(400, 400)
    // Every fourth byte is the alpha value and stays 255, so the pixels are opaque. The others
    // jump about: index 5 gives 175, index 6 gives 252 % 251 = 1.
    for (let at = 0; at < pixels.data.length; at++) pixels.data[at] = at % 4 === 3 ? 255 : (at * at * 7) % 251
    context.putImageData(pixels, 0, 0)
    return canvas.toDataURL('image/jpeg', 0.8)
  })
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(address.split(',')[1], 'base64') }
}

test('a seller on a weak line sees the goods after a dead spot, orders twelve and sends three photos', async ({
  page,
  server,
}) => {
  await startLoggedIn(page, server)
  const list = await openRoute(page, 'pages/goods/list/list')
  await expect(list.locator('.ph-image').first()).toBeVisible()
  const line = await weakenLine(page)

  await test.step('pictures that were lost in a dead spot appear when the line is back', async () => {
    // Counts the failure signs that overlap the screen vertically. One with top -50 and bottom 30
    // counts, one further down the list doesn't.
    const lostOnScreen = () =>
      list.getByLabel('图片加载失败').evaluateAll(
        (signs) =>
          signs.filter((sign) => {
            const { top, bottom } = sign.getBoundingClientRect()
            return bottom > 0 && top < innerHeight
          }).length,
      )
    await line.leave()
    // Repeats the swipe until a picture fails on screen, as pictures loaded earlier may still fill
    // the first screens.
    await expect(async () => {
      await drag(page, [195, 700], [195, 200])
      expect(await lostOnScreen()).toBeGreaterThan(0)
    }).toPass({ timeout: 30_000 })
    await line.restore()
    // No gesture follows the return of the line, so the pictures have to recover without one.
    await expect.poll(lostOnScreen).toBe(0)
  })

  await test.step('a typed quantity replaces the former one', async () => {
    const goods = await openRoute(page, 'pages/goods/details/details', { id: 10008 })
    await goods.getByText('加入代发车').tap()
    const count = goods.locator('.sku-popup').getByRole('spinbutton').first()
    await tapWithFinger(page, count)
    // Nothing is cleared first. If the digits were appended to a former 1, the field would read
    // 112.
    await page.keyboard.type('12')
    await expect(count).toHaveValue('12')
  })

  await test.step('three photos may take longer than twenty seconds, and a tap on one opens it', async () => {
    const task = await openRoute(page, 'pages/e-commerce/refundTask/details/details', { id: 902 })
    await task.getByText('添加回复').tap()
    // The wait must start before the tap, or the event could be missed. It is awaited further
    // down, once the photos exist.
    const chooser = page.waitForEvent('filechooser')
    await page.getByLabel('添加图片').tap()
    const photos = await Promise.all(['1.jpg', '2.jpg', '3.jpg'].map((name) => takePhoto(page, name)))
    const release = server.control.hold('saveKfTmpFile', photos.length)
    // The fake clock must be installed before the upload starts, so that timers set by the upload
    // follow it. Once all three requests are held, 30 seconds are skipped, and only then may the
    // server answer.
    await page.clock.install()
    await (await chooser).setFiles(photos)
    await expect.poll(() => server.control.waiting).toBe(photos.length)
    await page.clock.fastForward(30_000)
    release()

    const tiles = page.locator('.ph-picture-grid__picture')
    await expect(tiles).toHaveCount(photos.length)
    // Not loaded back from the server.
    await expect(tiles.locator('img').first()).toHaveAttribute('src', /^blob:/)
    await tapWithFinger(page, tiles.nth(1))
    await expect(page.locator('.van-image-preview')).toBeVisible()
    // The tap must open the preview without removing a photo.
    await expect(tiles).toHaveCount(photos.length)
  })
})
