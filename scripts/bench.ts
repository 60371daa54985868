/**
 * Measures the built app in a slowed-down browser and prints the results with their goals. It never fails.
 * `npm run bench -- cart skus` runs only some of the measurements.
 */
import { chromium, type Browser } from '@playwright/test'
import { serveApps } from './bench/apps'
import { measureOrderPages, measureTabs } from './bench/content'
import { measureMemory, measureOpening, type Memory } from './bench/details'
import * as day from './bench/fullDay'
import { measureScroll } from './bench/scroll'
import { withSeller, type Seller } from './bench/seller'
import { measureStart } from './bench/start'
import { findChromium } from './chromium'

const ms = (time: number) => `${time.toFixed(0)} ms`
const kb = (size: number) => `${size.toFixed(0)} KB`
const times = (value: number, reference: number) => `${(value / reference).toFixed(2)} times`

// References: the same content as static HTML, and a list of empty boxes.
const FINISHED = 'finished HTML'
const BOXES = 'plain boxes'

type Line = [measure: string, value: string, goal: string, reference: string]

function print(lines: Line[]): void {
  const widths = lines[0]!.map((_, column) => Math.max(...lines.map((line) => line[column]!.length)))
  for (const line of lines)
    console.log(
      line
        .map((text, column) => text.padEnd(widths[column]!))
        .join('  ')
        .trimEnd(),
    )
}

const executablePath = findChromium()

async function withBrowser<T>(use: (browser: Browser) => Promise<T>, ...args: string[]): Promise<T> {
  const browser = await chromium.launch({ executablePath, args })
  try {
    return await use(browser)
  } finally {
    await browser.close()
  }
}

// Without compiled machine code, which would be counted as memory of the pages.
const WITHOUT_MACHINE_CODE = '--js-flags=--jitless'

const ratioLine = (measure: string, time: number, goal: number, name: string, reference: number): Line => [
  measure,
  `${times(time, reference)} (${ms(time)})`,
  `≤ ${goal} times`,
  `${name} ${ms(reference)}`,
]

const memoryLine = (measure: string, { few, many }: Record<'few' | 'many', Memory>, after: string): Line => [
  measure,
  `${times(many.heap, few.heap)} (${many.heap.toFixed(1)} MB), nodes ${times(many.nodes, few.nodes)}`,
  '≤ 1.1 times',
  `after ${after}: ${few.heap.toFixed(1)} MB`,
]

type Apps = Awaited<ReturnType<typeof serveApps>>

/** Measures the same taps with `many` records and with a tenth of them. */
function tenfold<Name extends string>(
  many: number,
  measure: (seller: Seller, size: number) => Promise<Record<Name, number>>,
  titles: Record<Name, string>,
) {
  return ({ appFolder }: Apps): Promise<Line[]> =>
    withBrowser(async (browser) => {
      const at = (size: number) => withSeller(browser, appFolder, (seller) => measure(seller, size))
      const [small, large] = [await at(many / 10), await at(many)]
      return (Object.keys(titles) as Name[]).map((name) =>
        ratioLine(titles[name], large[name], 2, `with ${many / 10}:`, small[name]),
      )
    })
}

const measures: Record<string, (apps: Apps) => Promise<Line[]>> = {
  async start({ appFolder }) {
    const { first, later, finished } = await withBrowser((browser) => measureStart(browser, appFolder))
    return [
      ['JS and CSS until the first screen is complete', kb(later.size), '≤ 150 KB', ''],
      ratioLine('first start to the complete first screen', first.time, 1.5, FINISHED, finished.time),
      ratioLine('later start to the complete first screen', later.time, 1.5, FINISHED, finished.time),
    ]
  },
  async scroll({ cards, plainList }) {
    const frames = await withBrowser((browser) => measureScroll(browser, cards, plainList))
    const [measured, plain] = [frames.cards, frames.boxes]
    return [
      ratioLine('scrolling 3,000 goods cards: 95 of 100 frames', measured.usual, 1.2, BOXES, plain.usual),
      [
        'scrolling 3,000 goods cards: longest frame',
        ms(measured.longest),
        '≤ 50 ms',
        `${BOXES} ${ms(plain.longest)}`,
      ],
    ]
  },
  async goods({ app }) {
    const { picture, page } = await withBrowser((browser) => measureOpening(browser, app))
    const memory = await withBrowser((browser) => measureMemory(browser, app), WITHOUT_MACHINE_CODE)
    return [
      ['tap to the first picture of the goods', ms(picture), '≤ 150 ms', `empty page ${ms(page)}`],
      memoryLine('memory after 50 goods pages', memory, '5'),
    ]
  },
  cart: tenfold(300, day.measureCart, {
    selectAll: 'cart of 300 lines: select all',
    count: 'cart of 300 lines: change a count',
  }),
  courier: tenfold(50, day.measureCourier, { courier: '50 drop-shipping orders: change a courier' }),
  skus: tenfold(600, day.measureSkus, {
    list: 'upload of 600 SKUs: open the list',
    price: 'upload of 600 SKUs: set a price',
  }),
  pages: ({ appFolder }) =>
    withBrowser(async (browser) => {
      const orders = await withSeller(browser, appFolder, measureOrderPages)
      const tabs = await measureTabs((use) => withSeller(browser, appFolder, use))
      const line = (name: string, time: number, finished: number) =>
        ratioLine(`tap to the content of the ${name}`, time, 1.3, FINISHED, finished)
      return [
        line('order list', orders.list, orders.listFinished),
        line('order details', orders.details, orders.detailsFinished),
        line('cart tab', tabs.cart, tabs.cartFinished),
        line('mine tab', tabs.mine, tabs.mineFinished),
      ]
    }),
  async memory({ appFolder }) {
    const memory = await withBrowser(
      (browser) =>
        withSeller(browser, appFolder, day.measureDayMemory, { cpuSlowdown: 1, reducedMotion: true }),
      WITHOUT_MACHINE_CODE,
    )
    return [memoryLine('memory after 50 orders and 10 uploads', memory, '5 and 1')]
  },
}

async function measure(): Promise<Line[]> {
  const names = process.argv.slice(2)
  const unknown = names.find((name) => !(name in measures))
  if (unknown) throw new Error(`No measure "${unknown}". There are: ${Object.keys(measures).join(', ')}.`)
  const apps = await serveApps()
  try {
    const lines: Line[] = [['measure', 'measured', 'goal', 'reference']]
    for (const name of names.length ? names : Object.keys(measures))
      lines.push(...(await measures[name](apps)))
    return lines
  } finally {
    apps.close()
  }
}

measure().then(print, (error: unknown) => {
  console.error(error)
  process.exitCode = 1
})
