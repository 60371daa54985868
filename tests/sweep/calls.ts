import { expect, type Page } from '@playwright/test'

/** `bare home`: the home tab gets no rows, which cost more to draw than most pages that open over it. */
export type Fate = 'answered' | 'failing' | 'bare home'

/** What the sweep knows of the app's server calls, inside the browser. */
interface Calls {
  open: number
  /** When the last one began or ended. */
  last: number
  fate: Fate
  /** What the stand-in server said of calls that it has no answer for. */
  unknown: string[]
}

declare global {
  interface Window {
    sweptCalls: Calls
  }
}

/** From the next load on. */
export const watchCalls = (page: Page) =>
  page.addInitScript(() => {
    if (window !== window.top || location.protocol === 'about:') return
    const fate = (new URLSearchParams(location.search).get('calls') ?? 'answered') as Fate
    const ofHome = /\/get(IndexCache|\w*GoodsList|ShopList)\b/
    const calls: Calls = { open: 0, last: 0, fate, unknown: [] }
    window.sweptCalls = calls
    const send = window.fetch.bind(window)
    window.fetch = async (address, options) => {
      if (!String(address).includes('/api/')) return send(address, options)
      calls.open += 1
      try {
        if (calls.fate === 'failing') throw new TypeError('Failed to fetch')
        if (calls.fate === 'bare home' && ofHome.test(String(address)))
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

export const setFate = (page: Page, fate: Fate) =>
  page.evaluate((fate) => void (window.sweptCalls.fate = fate), fate)

/** Starts the app anew, as far as its home tab. */
export async function launch(page: Page, fate: Fate) {
  await page.goto(`/?calls=${fate}`)
  await page.locator('.page-tab').waitFor()
  await atRest(page)
}

/** No call is under way, no page loads or moves, and that has held for some frames. */
export async function atRest(page: Page) {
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
    .poll(isBusy, { message: 'the page comes to rest', intervals: [20], timeout: 30_000 })
    .toBe(false)
}
