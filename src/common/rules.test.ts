/*
 * Pins down the results of the shared helpers for dates, amounts, formulas, coordinates, texts,
 * server addresses and shop platforms. Nearly all cases are tables of input and expected output,
 * with the weight on missing values and edges. Only the test of the phone's clock changes global
 * state, and it registers its own clean-up.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { getPlatform, getPlatformIdsList, getPlatformList, platformList } from '@/project/platformHelper'
import { config } from './config'
import { map_bd2tx, map_tx2bd } from './coordinates'
import { daysAgo, Format, formatSeconds, today, toSeconds } from './date'
import { safeEval } from './formula'
import {
  add,
  compare,
  cut,
  divide,
  fenToYuan,
  isNumber,
  moneyText,
  round,
  subtract,
  times,
  toMoney,
  yuanToFen,
  yuanToFenCut,
  yuanToFenExact,
} from './money'
import { isPlatform } from './servers'
import { copyable, shown } from './shown'
import { utils } from './utils'

/**
 * Months count from 0, so 2 is March. The single-digit parts show where padding happens, and the
 * 40 milliseconds show up under `S`.
 */
const morning = new Date(2024, 2, 5, 9, 7, 3, 40)

// The number of letters sets the padding: `M` gives 3 and `MM` gives 05 in a month such as May.
// Only the first run of a letter is replaced, so the second `dd` stays as text. `hh` counts to 24,
// and `q` is the quarter.
test.each([
  [morning, 'yyyy-MM-dd hh:mm:ss', '2024-03-05 09:07:03'],
  [morning, 'M/d h:m', '3/5 9:7'],
  [morning, 'yy', '24'],
  [morning, 'MMM q S', '03 1 40'],
  [morning, 'dd.MM dd', '05.03 dd'],
  [new Date(2024, 11, 31, 15), 'hh q', '15 4'],
])('Format(%s, %s) is %s', (date, pattern, text) => {
  expect(Format(date, pattern)).toBe(text)
})

test('amounts are exact, are rounded half up, and may come as numbers or texts', () => {
  expect(add(0.1, '0.2')).toBe(0.3)
  expect(subtract('1,000.10', 0.2, null)).toBe(999.9)
  expect(times(19.9, 3)).toBe(59.7)
  expect([1.005, '12.5', '', null, undefined, '登录后查看', -0.005].map((value) => toMoney(value))).toEqual([
    '1.01',
    '12.50',
    '0.00',
    '0.00',
    '0.00',
    '0.00',
    '-0.01',
  ])
  expect([yuanToFen(1.15), yuanToFen('8.295'), fenToYuan(115)]).toEqual([115, 830, 1.15])
  expect([compare(add(0.1, 0.2), 0.3), compare('9.9', '10') < 0]).toEqual([0, true])
})

test('division, cutting and fen have no binary rounding errors', () => {
  // Plain division of 0.3 by 0.1 gives 2.9999999999999996. Dividing by 0 gives 0 here, unlike in a
  // formula, where 1 / 0 stays Infinity.
  expect([divide(0.3, 0.1), divide('59.70', 3), divide(1, 0)]).toEqual([3, 19.9, 0])
  expect([cut(1.15), cut('19.999'), cut(-1.159), cut(-0.001), cut(divide(10, 3))]).toEqual([
    1.15, 19.99, -1.15, 0, 3.33,
  ])
  // 8.295 yuan is 829.5 fen: the cut version drops the half, the exact one keeps it.
  expect([1.15, '8.295'].flatMap((yuan) => [yuanToFenCut(yuan), yuanToFenExact(yuan)])).toEqual([
    115, 115, 829, 829.5,
  ])
  expect(`${round('3.50')} ${round(3.999)} ${round(-0.001)} ${toMoney(-0.001)}`).toBe('3.5 4 0 0.00')
  expect([0, '1.5', '', ' ', null, '1元', NaN, Infinity, '1e999'].filter(isNumber)).toEqual([0, '1.5'])
})

test('a missing value shows "--", which can not be copied', () => {
  // `shown` works as a template tag and as a plain function. Null, undefined, NaN and '' each
  // become "--", so three in a row give six dashes, while 0 is a real value and stays.
  expect(shown`货号: ${null} x ${0}, ${undefined}${NaN}${''}`).toBe('货号: -- x 0, ------')
  expect([null, 0, 'A1'].map((value) => shown(value))).toEqual(['--', '0', 'A1'])
  expect([moneyText(null), moneyText('1,234.5')]).toEqual(['--', '1234.50'])
  // The placeholder itself counts as nothing to copy, so a text that was already made for showing
  // gives '' too.
  expect([null, '--', 0, 'A1'].map(copyable)).toEqual(['', '', '0', 'A1'])
})

test("days follow the phone's clock, also just after midnight and across a year", () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  // 16:30 UTC is 00:30 of the next day in Shanghai, so a day taken from UTC would be one too
  // early.
  vi.useFakeTimers({ now: Date.UTC(2023, 11, 31, 16, 30) })
  // Registered before the first check, so the real clock and time zone come back even if a check
  // fails.
  onTestFinished(() => void (vi.useRealTimers(), vi.unstubAllEnvs()))
  // A negative count goes forward: 30 days are left in January and 29 follow in the leap year's
  // February, so day 60 is the first of March.
  expect([today(), daysAgo(1), daysAgo(-60)]).toEqual(['2024-01-01', '2023-12-31', '2024-03-01'])
  expect(toSeconds('2024-01-01')).toBe(1704038400)
  // 0 counts as no time and gives '', not the start of the Unix epoch.
  expect([1704038400, 0, null, 'x'].map((seconds) => formatSeconds(seconds))).toEqual([
    '2024-01-01 00:00:00',
    '',
    '',
    '',
  ])
})

test("a path without a host is added to the mobile site's address", () => {
  const { m_url } = config.getProjectInfo().data
  expect(m_url).toMatch(/\/api\/m$/)
  // `getMobileWeb` is handed to `map` on its own, so it has to work without `config` as its
  // `this`.
  expect(['/old/#/a?b=1', 'https://a.cn/b'].map(config.getMobileWeb)).toEqual([
    `${m_url}/old/#/a?b=1`,
    'https://a.cn/b',
  ])
})

// Values may be texts, and names, brackets and operators may be Chinese or full-width: (7 + 1) × 2
// ÷ 4 is 4. An unknown name, an unfinished expression, a value that isn't a number, or anything
// beyond arithmetic gives 0. 'constructor' shows that names inherited by every object don't count
// as values.
test.each([
  ['a * 1.1 + 0.2', { a: 19.9 }, 22.09],
  ['a / 3 * 3', { a: '10.00' }, 10],
  ['(a + 20) * 120/100 + 5', { a: 20 }, 53],
  ['-a + 2 * 3', { a: 1 }, 5],
  ['（批发价 + 1）× 2 ÷ 4', { 批发价: 7 }, 4],
  ['a / 0', { a: 1 }, Infinity],
  ['a / 0', { a: 0 }, 0],
  ['a + b', { a: 1 }, 0],
  ['a +', { a: 1 }, 0],
  ['', {}, 0],
  ['a', { a: '登录后查看' }, 0],
  ['constructor', {}, 0],
  ['a.constructor("return 7")()', { a: 1 }, 0],
  ['a = 3', { a: 1 }, 0],
])('the formula %s with %o gives %s', (expression, values, result) => {
  expect(safeEval(expression, values)).toBe(result)
})

test('coordinates are converted in both directions', () => {
  const bd = map_tx2bd(116.404, 39.915)
  expect([bd.lng, bd.lat]).toEqual([expect.closeTo(116.41037, 5), expect.closeTo(39.92134, 5)])
  // The way back is compared with a tolerance, because the round trip need not return exactly the
  // same digits.
  const back = map_bd2tx(bd.lng, bd.lat)
  expect(Math.max(Math.abs(back.lng - 116.404), Math.abs(back.lat - 39.915))).toBeLessThan(1e-6)
})

// Positions 3 to 6, both included, are replaced by the mask: 138, then 0013 hidden, then 8000. A
// text that ends before position 3 is left alone, and one that ends inside the range still gets
// the full mask.
test.each([
  ['13800138000', '138****8000'],
  ['1380', '138****'],
  ['13', '13'],
  ['', ''],
  [undefined, ''],
])('%s is masked as %s', (mobile, masked) => {
  expect(utils.replacestring(mobile, '****', 3, 6)).toBe(masked)
})

test('Unix seconds and times of the server are converted both ways', () => {
  // Built from local time, so the expected texts hold in every time zone.
  const seconds = new Date(2024, 4, 6, 9, 5, 7).getTime() / 1000
  expect(utils.getTimeToTimestamp(seconds)).toBe('2024-05-06 9:5:7')
  expect(utils.getTimeToTimestamp(seconds, 'yyyy-mm-dd')).toBe('2024-05-06')
  // The separator belongs to the month, so a pattern without a year still begins with a dash.
  expect(utils.getTimeToTimestamp(new Date(2024, 9, 1).getTime() / 1000, 'mm')).toBe('-10')
})

test('empty values', () => {
  // The number 0 and false count as empty, but the text '0' doesn't. An object with a key is not
  // empty even if its value is undefined, and neither is a Date, though it has no keys of its own.
  expect([0, '', false, NaN, null, undefined, [], {}].every(utils.checkNullData)).toBe(true)
  expect(['0', 1, true, [0], { a: undefined }, new Date()].some(utils.checkNullData)).toBe(false)
})

// Amounts may have thousands separators and at most two decimals, but no minus sign. The last row
// is a valid mobile number under an unknown kind, and is refused.
test.each([
  ['mobile', '13800138000', true],
  ['mobile', 13800138000, true],
  ['mobile', '1380013800', false],
  ['mobile', '', false],
  ['amount', '12.50', true],
  ['amount', '1,200', true],
  ['amount', '12.505', false],
  ['amount', '-1', false],
  ['other', '13800138000', false],
])('as %s the value %s is accepted: %s', (kind, value, accepted) => {
  expect(utils.checkFormInput(value, kind)).toBe(accepted)
})

test('the length of titles counts Chinese characters twice', () => {
  // The emoji counts 4 because it consists of two UTF-16 units, each counted twice; 'é' still
  // counts 1.
  expect(['abc', '批发价', 'a价', 'é', '😀'].map((text) => utils.getTextLength(text))).toEqual([
    3, 6, 3, 1, 4,
  ])
  expect(utils.getTextLength(undefined, 0)).toBe(0)
  expect(() => utils.getTextLength(5)).toThrow('getTextLength 参数必须为字符串')
  // 'ab价' has length 4, and 格 would make it 6, so the text ends before the limit of 5 is reached.
  expect(utils.getLimitText('ab价格c', 5)).toBe('ab价')
})

test('colours and HTML', () => {
  expect(utils.hexToRgb('#dc1e1e')).toBe('RGB(220, 30, 30,1)')
  // Each part is padded to two hex digits, so 3 becomes 03. The form with an alpha value isn't
  // converted and gives ''.
  expect([utils.rgbToHex('rgb(220, 30,3)'), utils.rgbToHex('rgba(1,2,3,1)')]).toEqual(['#dc1e03', ''])
  // The tag is removed together with its content and regardless of case, but an element whose
  // content spans two lines stays.
  expect(utils.htmlParserRemoveTag('<H1 class="x">注</H1><p>地址</p><h1>a\nb</h1>', 'h1')).toBe(
    '<p>地址</p><h1>a\nb</h1>',
  )
})

// The host must match as a whole or as a parent domain after a dot, and the path by whole
// segments. `URL` resolves '..' first, so the sixth address is really /api/courier. In the one
// with '@' the familiar name is only the user part, and the host is what follows.
test.each([
  ['http://localhost/api/platform/v1/getGoodsList', true],
  ['https://platform.localhost/v1', true],
  ['https://files.platform.localhost/v1', true],
  ['https://cloud.localhost/api/goods/list', true],
  ['http://localhost/api/platforms/v1', false],
  ['http://localhost/api/platform/../courier', false],
  ['https://notplatform.localhost/v1', false],
  ['https://platform.localhost.example/v1', false],
  ['https://platform.localhost@other.example/v1', false],
  ['https://other.example/platform.localhost?u=https://platform.localhost', false],
])('the login token may go to %s: %s', (address, may) => {
  expect(isPlatform(new URL(address))).toBe(may)
})

test('shop platforms by feature', () => {
  // Id 2 appears twice because Taobao and Tmall share it and differ only in their type.
  expect(getPlatformIdsList(2)).toEqual([1, 2, 2, 3, 4, 6, 7, 9, 12])
  expect(getPlatformList(2).map(({ title, type }) => title + type)).toContain('天猫2')
  expect([3, 4, 11, 12, 13].map(getPlatformIdsList)).toEqual([
    [1, 2, 3, 4],
    [1, 2, 3, 4, 6, 7, 12],
    [],
    [5, 11, 13],
    [5, 6, 7, 9, 11, 12, 13],
  ])
  // For 0 and 1 the list isn't filtered at all.
  expect([getPlatformList(1), getPlatformList(0)]).toEqual([platformList, platformList])
})

test('the shop type tells Taobao and Tmall apart', () => {
  expect([getPlatform(2, 1).title, getPlatform('2', 2).title, getPlatform(2).title]).toEqual([
    '淘宝',
    '天猫',
    '淘宝/天猫',
  ])
  // Ids may be texts. An id without a match gives an empty object, so reading `title` from it
  // yields undefined and doesn't throw.
  expect([getPlatform('4').title, getPlatform(8), getPlatform(10, 1)]).toEqual(['抖音', {}, {}])
})
