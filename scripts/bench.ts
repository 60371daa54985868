/** Measures the built app in a slowed browser against its goals. A benchmark, no test: nothing fails by it. */
import { chromium, type Browser } from '@playwright/test'
import { serveApps } from './bench/apps'
import { measureMemory, measureOpening } from './bench/details'
import { measureScroll, type Frames } from './bench/scroll'
import { measureStart } from './bench/start'
import { findChromium } from './chromium'

const ms = (time: number) => `${time.toFixed(0)} ms`
const kb = (size: number) => `${size.toFixed(0)} KB`
const times = (value: number, reference: number) => `${(value / reference).toFixed(2)} times`
const frames = ({ longest, usual }: Frames) => `longest ${ms(longest)}, 95 of 100 within ${ms(usual)}`

type Line = [measure: string, value: string, goal: string, reference: string]

const startLine = (measure: string, time: number, bare: number): Line => [
  measure,
  `${times(time, bare)} (${ms(time)})`,
  '≤ 1.5 times',
  `bare page ${ms(bare)}`,
]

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

async function measure(): Promise<Line[]> {
  const apps = await serveApps()
  try {
    const { first, later, bare } = await withBrowser((browser) =>
      measureStart(browser, apps.app, apps.barePage),
    )
    const cards = await withBrowser((browser) => measureScroll(browser, apps.cards, '.goods-cell'))
    const boxes = await withBrowser((browser) => measureScroll(browser, apps.plainList, '.bench-plain > div'))
    const opening = await withBrowser((browser) => measureOpening(browser, apps.app))
    // The machine code that the browser makes of often used functions is no memory of the pages.
    const { few, many } = await withBrowser(
      (browser) => measureMemory(browser, apps.app),
      '--js-flags=--jitless',
    )
    return [
      ['measure', 'measured', 'goal', 'reference'],
      ['JS and CSS until the first goods card', kb(first.size), '≤ 150 KB', `bare page ${kb(bare.size)}`],
      startLine('first start to the first goods card', first.time, bare.time),
      startLine('later start to the first goods card', later.time, bare.time),
      ['scrolling 3,000 goods cards', frames(cards), '≤ 50 ms, 17 ms', `plain boxes ${frames(boxes)}`],
      [
        'tap to the first picture of the goods',
        ms(opening.picture),
        '≤ 150 ms',
        `empty page ${ms(opening.page)}`,
      ],
      [
        'memory after 50 goods pages',
        `${times(many.heap, few.heap)} (${many.heap.toFixed(1)} MB), nodes ${times(many.nodes, few.nodes)}`,
        '≤ 1.1 times',
        `after 5: ${few.heap.toFixed(1)} MB`,
      ],
    ]
  } finally {
    apps.close()
  }
}

measure().then(print, (fault: unknown) => {
  console.error(fault)
  process.exitCode = 1
})
