/** From a tap to the content of a page. */
import type { Locator } from '@playwright/test'
import { showFinished, type Finished } from './finished'
import { rounds, timeTap, type Seller } from './seller'

const ROUNDS = 9

const ORDER_LIST = 'pages/order/list/list'
const ORDER_DETAILS = 'pages/order/details/details'
const CART = 'pages/tabbar/shopCart/shopCart'
const MINE = 'pages/tabbar/mine/mine'

interface Content {
  time: number
  /** The same for the reference, which a tap shows on a layer above the page. */
  finished: number
}

/** A script that lays an empty layer over the app. A tap on it shows the finished page. */
const layLayer = (finished: Finished) => `{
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
  // The page has come to rest.
  await page.waitForTimeout(700)
  const html = await page.locator(opened).evaluate(({ outerHTML }) => outerHTML)
  await page.evaluate(layLayer({ requests, html }))
  const layer = page.locator('#finished')
  const finished = await timeTap(page, layer, `#finished ${content}`)
  await layer.evaluate((element) => element.remove())
  return { time, finished }
}

/** The order pages are opened again and again. */
export async function measureOrderPages(seller: Seller) {
  const { page, top, back } = seller
  await page.locator('.tab-bar').getByText('我的').tap()
  return rounds(ROUNDS, async () => {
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

/** A tab is built at its first tap only, so each round needs a start of its own. */
export const measureTabs = (withNewSeller: <T>(use: (seller: Seller) => Promise<T>) => Promise<T>) =>
  rounds(ROUNDS, () =>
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
