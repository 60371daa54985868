/**
 * Measures the built app in a slowed browser against its goals. A benchmark, no test: nothing fails by it.
 * `npm run bench -- cart skus` takes some of the measures only.
 */
import { chromium, type Browser } from '@playwright/test'
import { serveApps } from './bench/apps'
import { measureMemory, measureOpening, type Memory } from './bench/details'
import * as day from './bench/fullDay'
import { measureScroll, type Frames } from './bench/scroll'
import { rounds, withSeller, type Seller } from './bench/seller'
import { measureStart } from './bench/start'
import { findChromium } from './chromium'

const ms = (time: number) => `${time.toFixed(0)} ms`
const kb = (size: number) => `${size.toFixed(0)} KB`
const times = (value: number, reference: number) => `${(value / reference).toFixed(2)} times`
const frames = ({ longest, usual }: Frames) => `longest ${ms(longest)}, 95 of 100 within ${ms(usual)}`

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

// The machine code that the browser makes of often used functions is no memory of the pages.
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

/** The same taps with `many` records and with a tenth of them. */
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
  async start({ app, barePage }) {
    const { first, later, bare } = await withBrowser((browser) => measureStart(browser, app, barePage))
    return [
      ['JS and CSS until the first goods card', kb(first.size), '≤ 150 KB', `bare page ${kb(bare.size)}`],
      ratioLine('first start to the first goods card', first.time, 1.5, 'bare page', bare.time),
      ratioLine('later start to the first goods card', later.time, 1.5, 'bare page', bare.time),
    ]
  },
  async scroll(apps) {
    const cards = await withBrowser((browser) => measureScroll(browser, apps.cards, '.goods-cell'))
    const boxes = await withBrowser((browser) => measureScroll(browser, apps.plainList, '.bench-plain > div'))
    return [['scrolling 3,000 goods cards', frames(cards), '≤ 50 ms, 17 ms', `plain boxes ${frames(boxes)}`]]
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
      const { empty, list, details } = await withSeller(browser, appFolder, day.measureOrderPages)
      const { cart, mine } = await rounds(3, () => withSeller(browser, appFolder, day.measureTabs))
      return Object.entries({
        'order list': list,
        'order details': details,
        'cart tab': cart,
        'mine tab': mine,
      }).map(([name, time]) => ratioLine(`tap to the content of the ${name}`, time, 1.5, 'empty page', empty))
    }),
  async memory({ appFolder }) {
    const memory = await withBrowser(
      (browser) => withSeller(browser, appFolder, day.measureDayMemory, { slowed: 1, still: true }),
      WITHOUT_MACHINE_CODE,
    )
    return [memoryLine('memory after 50 orders and 10 uploads', memory, '5 and 1')]
  },
}

async function measure(): Promise<Line[]> {
  const asked = process.argv.slice(2)
  const unknown = asked.find((name) => !(name in measures))
  if (unknown) throw new Error(`No measure "${unknown}". There are: ${Object.keys(measures).join(', ')}.`)
  const apps = await serveApps()
  try {
    const lines: Line[] = [['measure', 'measured', 'goal', 'reference']]
    for (const name of asked.length ? asked : Object.keys(measures))
      lines.push(...(await measures[name](apps)))
    return lines
  } finally {
    apps.close()
  }
}

measure().then(print, (fault: unknown) => {
  console.error(fault)
  process.exitCode = 1
})
