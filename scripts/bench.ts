/**
 * Measures the built app in a slowed-down browser and prints the results with their goals. Missing a goal is no error.
 * `npm run bench -- cart skus` runs only some of the measurements.
 */
import { chromium, type Browser } from '@playwright/test'
import { serveApps } from './bench/apps'
import { measureOrderPages, measureTabs } from './bench/content'
import { measureMemory, measureOpening, type Memory } from './bench/goodsPages'
import * as day from './bench/fullDay'
import { measureScroll } from './bench/scroll'
import { withSeller, type Seller } from './bench/seller'
import { measureStart } from './bench/start'
import { percentile } from './bench/phone'
import { findChromium } from './chromium'

const ms = (time: number) => `${time.toFixed(0)} ms`
/** The median, and in brackets the range of the middle half. */
const spread = (times: number[]) => {
  const [low, high] = [0.25, 0.75].map((part) => percentile(times, part).toFixed(0))
  return `${ms(percentile(times))} (${low}–${high})`
}
const kb = (size: number) => `${size.toFixed(0)} KB`
const times = (value: number, reference: number) => `${(value / reference).toFixed(2)} times`

// References: the same content as static HTML, and a list of empty boxes.
const FINISHED = 'finished HTML'
const BOXES = 'plain boxes'

type Line = [measure: string, value: string, goal: string, reference: string]

const COLUMN_WIDTHS = [46, 40, 11, 0]

const print = (line: Line): void =>
  console.log(
    line
      .map((text, column) => text.padEnd(COLUMN_WIDTHS[column]!))
      .join('  ')
      .trimEnd(),
  )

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

const ratioLine = (
  measure: string,
  measured: number[],
  goal: number,
  name: string,
  reference: number[],
): Line => [
  measure,
  `${times(percentile(measured), percentile(reference))}: ${spread(measured)}`,
  `≤ ${goal} times`,
  `${name} ${spread(reference)}`,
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
  measure: (seller: Seller, size: number) => Promise<Record<Name, number[]>>,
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
    const { size, first, later, finished } = await withBrowser((browser) => measureStart(browser, appFolder))
    return [
      ['JS and CSS until the first screen is complete', kb(size), '≤ 150 KB', ''],
      ratioLine('first start to the complete first screen', first, 1.5, FINISHED, finished),
      ratioLine('later start to the complete first screen', later, 1.5, FINISHED, finished),
    ]
  },
  async scroll({ cards, plainList }) {
    const frames = await withBrowser((browser) => measureScroll(browser, cards, plainList))
    const usual = (rounds: number[][]) => rounds.map((times) => percentile(times, 0.95))
    const longest = (rounds: number[][]) => ms(Math.max(...rounds.flat()))
    return [
      ratioLine(
        'scrolling 3,000 goods cards: 95 of 100 frames',
        usual(frames.cards),
        1.2,
        BOXES,
        usual(frames.boxes),
      ),
      [
        'scrolling 3,000 goods cards: longest frame',
        longest(frames.cards),
        '≤ 50 ms',
        `${BOXES} ${longest(frames.boxes)}`,
      ],
    ]
  },
  async goods({ app }) {
    const { picture, page } = await withBrowser((browser) => measureOpening(browser, app))
    const memory = await withBrowser((browser) => measureMemory(browser, app), WITHOUT_MACHINE_CODE)
    return [
      ratioLine('tap to the first picture of the goods', picture, 2, 'empty page', page),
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
      const line = (name: string, measured: number[], goal: number, finished: number[]) =>
        ratioLine(`tap to the content of the ${name}`, measured, goal, FINISHED, finished)
      return [
        // These two goals only guard against getting slower.
        line('order list', orders.list, 3, orders.listFinished),
        line('order details', orders.details, 3.5, orders.detailsFinished),
        line('cart tab', tabs.cart, 2, tabs.cartFinished),
        line('mine tab', tabs.mine, 1.3, tabs.mineFinished),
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

async function measure(): Promise<void> {
  const names = process.argv.slice(2)
  const unknown = names.find((name) => !(name in measures))
  if (unknown) throw new Error(`No measure "${unknown}". There are: ${Object.keys(measures).join(', ')}.`)
  const apps = await serveApps()
  try {
    print(['measure', 'median (middle half)', 'goal', 'reference'])
    // All measurements take more than ten minutes, so print each as soon as it is done.
    for (const name of names.length ? names : Object.keys(measures))
      (await measures[name](apps)).forEach(print)
  } finally {
    apps.close()
  }
}

measure().catch((error: unknown) => {
  console.error(error)
  process.exitCode = 1
})
