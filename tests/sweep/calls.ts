import { expect, type Page } from '@playwright/test'

/** How the app's requests are treated. 'bare home' gives the home tab empty lists, so that it is rendered quickly. */
export type CallMode = 'answered' | 'failing' | 'bare home'

/** State of the app's requests, in the browser. */
interface Calls {
  /** Number of requests without a reply. */
  open: number
  /** When the last request ended, as `performance.now()`. */
  last: number
  mode: CallMode
  /** The stand-in server's messages about paths that it doesn't have. */
  unknown: string[]
}

declare global {
  interface Window {
    sweptCalls: Calls
  }
}

/** Replaces `fetch` in the app, from the next load on. */
export const watchCalls = (page: Page) =>
  page.addInitScript(() => {
    if (window !== window.top || location.protocol === 'about:') return
    const mode = (new URLSearchParams(location.search).get('calls') ?? 'answered') as CallMode
    const homeLists = /\/get(IndexCache|\w*GoodsList|ShopList)\b/
    const calls: Calls = { open: 0, last: 0, mode, unknown: [] }
    window.sweptCalls = calls
    const send = window.fetch.bind(window)
    window.fetch = async (address, options) => {
      if (!String(address).includes('/api/')) return send(address, options)
      calls.open += 1
      try {
        if (calls.mode === 'failing') throw new TypeError('Failed to fetch')
        if (calls.mode === 'bare home' && homeLists.test(String(address)))
          return Response.json({ status: 1, data: [] })
        const response = await send(address, options)
        calls.unknown.push(...((await response.clone().text()).match(/测试服务器还没有这个接口[^"]*/) ?? []))
        return response
      } finally {
        calls.open -= 1
        calls.last = performance.now()
      }
    }
  })

export const setCallMode = (page: Page, mode: CallMode) =>
  page.evaluate((mode) => void (window.sweptCalls.mode = mode), mode)

/** Loads the app and waits for the home tab. */
export async function launch(page: Page, mode: CallMode) {
  await page.goto(`/?calls=${mode}`)
  await page.locator('.page-tab').waitFor()
  await waitUntilIdle(page)
}

/** Waits until for some frames no request has been open and no page is loading or moving. */
export async function waitUntilIdle(page: Page) {
  const isBusy = () =>
    page.evaluate(async () => {
      const { last } = window.sweptCalls
      for (let frame = 0; frame < 5; frame++) {
        const waits = !document.querySelector('.page') || document.querySelector('.page-waits')
        if (waits || window.sweptCalls.open || window.sweptCalls.last !== last) return true
        await new Promise(requestAnimationFrame)
      }
      return false
    })
  await expect
    .poll(isBusy, { message: 'the page finishes loading', intervals: [20], timeout: 30_000 })
    .toBe(false)
}
