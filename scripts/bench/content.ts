/** Measures the time from a tap to the content of a page. */
import type { Locator } from '@playwright/test'
import { showFinished, type Finished } from './finished'
import { medianTimes, timeTap, type Seller } from './seller'

const ROUNDS = 9

const ORDER_LIST = 'pages/order/list/list'
const ORDER_DETAILS = 'pages/order/details/details'
const CART = 'pages/tabbar/shopCart/shopCart'
const MINE = 'pages/tabbar/mine/mine'

interface Content {
  time: number
  /** The time for the reference. */
  finished: number
}

/** A script that covers the app with an empty layer. A tap on it shows the reference. */
const addLayer = (finished: Finished) => `{
  const layer = document.querySelector('.screen').appendChild(document.createElement('div'))
  layer.id = 'finished'
  layer.style = 'position: absolute; inset: 0; background: #fff'
  layer.onclick = () => (${showFinished.toString()})(${JSON.stringify(finished)}, layer)
}`

async function timeContent(
  { page, server }: Seller,
  tapped: Locator,
  route: string,
  content: string,
): Promise<Content> {
  const before = server.control.requests().length
  const opened = `[data-route="${route}"]`
  const time = await timeTap(page, tapped, `${opened} ${content}`)
  const requests = server.control.requests().slice(before, before + 1)
  // Wait until the page is complete.
  await page.waitForTimeout(700)
  const html = await page.locator(opened).evaluate(({ outerHTML }) => outerHTML)
  await page.evaluate(addLayer({ requests, html }))
  const layer = page.locator('#finished')
  const finished = await timeTap(page, layer, `#finished ${content}`)
  await layer.evaluate((element) => element.remove())
  return { time, finished }
}

export async function measureOrderPages(seller: Seller) {
  const { page, top, back } = seller
  await page.locator('.tab-bar').getByText('我的').tap()
  return medianTimes(ROUNDS, async () => {
    const list = await timeContent(seller, top.getByText('我的订单'), ORDER_LIST, '.order-cell')
    const order = top.locator('.order-cell').first()
    const details = await timeContent(seller, order, ORDER_DETAILS, '.zr-card')
    await back()
    await back()
    return {
      list: list.time,
      listFinished: list.finished,
      details: details.time,
      detailsFinished: details.finished,
    }
  })
}

/** A tab is only created at the first tap, so start the app again for each round. */
export const measureTabs = (withNewSeller: <T>(use: (seller: Seller) => Promise<T>) => Promise<T>) =>
  medianTimes(ROUNDS, () =>
    withNewSeller(async (seller) => {
      const tab = (name: string) => seller.page.locator('.tab-bar').getByRole('button', { name })
      const cart = await timeContent(seller, tab('代发车'), CART, '.cart-line')
      const mine = await timeContent(seller, tab('我的'), MINE, '[data-test=balance]')
      return {
        cart: cart.time,
        cartFinished: cart.finished,
        mine: mine.time,
        mineFinished: mine.finished,
      }
    }),
  )
