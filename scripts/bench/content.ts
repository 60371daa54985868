/** Measures the time from a tap to the content of a page. */
import type { Locator } from '@playwright/test'
import { showFinished, type Finished } from './finished'
import { repeat, timeTap, type Seller } from './seller'

const ROUNDS = 9

const ORDER_LIST = 'pages/order/list/list'
const ORDER_DETAILS = 'pages/order/details/details'
const CART = 'pages/tabbar/shopCart/shopCart'
const MINE = 'pages/tabbar/mine/mine'

/** A script that covers the app with an empty layer. A tap on it shows the reference. */
const addLayer = (finished: Finished) => `{
  const layer = document.querySelector('.screen').appendChild(document.createElement('div'))
  layer.id = 'finished'
  layer.style = 'position: absolute; inset: 0; background: #fff'
  layer.onclick = () => (${showFinished.toString()})(${JSON.stringify(finished)}, layer)
}`

/** Opens a page by a tap. Returns the time until it shows the element `content`, and its finished HTML. */
async function openPage(
  { page, server }: Seller,
  tapped: Locator,
  route: string,
  content: string,
): Promise<{ time: number; finished: Finished }> {
  const before = server.control.requests().length
  const opened = `[data-route="${route}"]`
  const time = await timeTap(page, tapped, `${opened} ${content}`)
  // Only the first request: the content doesn't wait for the others.
  const requests = server.control.requests().slice(before, before + 1)
  // Wait until the page is complete.
  await page.waitForTimeout(700)
  const html = await page.locator(opened).evaluate(({ outerHTML }) => outerHTML)
  return { time, finished: { requests, html } }
}

/** The time for the reference. */
async function timeFinished({ page }: Seller, finished: Finished, content: string): Promise<number> {
  await page.evaluate(addLayer(finished))
  const layer = page.locator('#finished')
  const time = await timeTap(page, layer, `#finished ${content}`)
  await layer.evaluate((element) => element.remove())
  return time
}

export async function measureOrderPages(seller: Seller) {
  const { page, top, back } = seller
  await page.locator('.tab-bar').getByText('我的').tap()
  return repeat(ROUNDS, async () => {
    const list = await openPage(seller, top.getByText('我的订单'), ORDER_LIST, '.order-cell')
    const listFinished = await timeFinished(seller, list.finished, '.order-cell')
    const details = await openPage(seller, top.locator('.order-cell').first(), ORDER_DETAILS, '.zr-card')
    const detailsFinished = await timeFinished(seller, details.finished, '.zr-card')
    await back()
    await back()
    return { list: list.time, listFinished, details: details.time, detailsFinished }
  })
}

/**
 * The first tap on a tab is the slowest, and it warms up the browser for the reference. So the app starts again for each
 * round, and once more for the references.
 */
export const measureTabs = (withNewSeller: <T>(use: (seller: Seller) => Promise<T>) => Promise<T>) =>
  repeat(ROUNDS, async () => {
    const { cart, mine } = await withNewSeller(async (seller) => {
      const tab = (name: string) => seller.page.locator('.tab-bar').getByRole('button', { name })
      return {
        cart: await openPage(seller, tab('代发车'), CART, '.cart-line'),
        mine: await openPage(seller, tab('我的'), MINE, '[data-test=balance]'),
      }
    })
    return withNewSeller(async (seller) => ({
      cart: cart.time,
      cartFinished: await timeFinished(seller, cart.finished, '.cart-line'),
      mine: mine.time,
      mineFinished: await timeFinished(seller, mine.finished, '[data-test=balance]'),
    }))
  })
