/*
 * Checks the functions that turn a site's data into what the home tab shows: columns, adverts,
 * notices, link targets and menu entries. They take plain values, with the platform and the
 * current time as arguments, so no page is drawn and no clock is faked. Raw adverts first pass
 * through `read` with `siteConfigShape`, because `readAdverts` and `readNotice` reach into nested
 * lists without checking that they exist. The expected numbers are the values of `columnType`,
 * `contentType` and the menu codes, so a change to those has to be repeated here.
 */
import { expect, test } from 'vitest'
import { read } from '@/common/shape'
import { asLink } from '@/platform'
import { siteConfigShape, type HomeColumn, type SiteConfig, type SiteItem } from '@/project/records/site'
import { router } from '@/project/router'
import { readLink } from './links'
import { menusOf } from './menus'
import { noticeSize, rememberNotice } from './notices'
import { columnQuery, readAdverts, readColumns, readNotice } from './siteConfig'

/**
 * The default id 30 keeps clear of activity 7, which `readColumns` leaves out.
 */
const column = (column_code: string, type = 2, id: number | string = 30): HomeColumn => ({
  id,
  column_code,
  type,
  name: '',
})

// The last value is the expected pair of `column_type` and `content_type`, or undefined if the
// column is dropped. Stalls need type 1, so the same code with type 2 gives nothing. "constructor"
// would be found on any plain object by a simple lookup, hence the check for own properties in
// `kindOf`. Activity 7 is dropped as a number and as text.
test.each<[string, HomeColumn, number[] | undefined]>([
  ['a picture', column('subject-image', 1), [1, 2]],
  ['stalls', column('subject-shop', 1), [10, 2]],
  ['stalls of the goods type', column('subject-shop', 2), undefined],
  ['goods', column('subject-goods'), [20, 2]],
  ['goods of the stall type', column('subject-goods', 1), undefined],
  ['a row of goods', column('subject-goods-row'), [21, 2]],
  ['a row of the stall type', column('subject-goods-row', 1), undefined],
  ['goods of an activity', column('column-menus-1', 1), [20, 1]],
  ['an unknown code', column('column-menus-2'), undefined],
  ['a code that every object has as a property', column('constructor'), undefined],
  ['no code', { ...column(''), column_code: null }, undefined],
  ['activity 7', column('column-menus-1', 2, 7), undefined],
  ['activity 7 as text', column('subject-image', 2, '7'), undefined],
])('column: %s', (_, record, kind) => {
  const { covers, subjects } = readColumns([record])
  expect(covers).toEqual([])
  expect(subjects.map(({ column_type, content_type }) => [column_type, content_type])).toEqual(
    kind ? [kind] : [],
  )
})

test('covers are separate, and columns with a list are not shown before it has loaded', () => {
  const { covers, subjects } = readColumns([
    column('subject-goods', 2, 1),
    column('chun-jie-2', 2, 2),
    column('subject-image', 2, 3),
  ])
  // The prefix "chun-jie" alone makes a cover; the type 2 of the record plays no part.
  expect(covers.map(({ id, column_type, content_type }) => [id, column_type, content_type])).toEqual([
    [2, 1, 1],
  ])
  // Goods have a list to load and start hidden. A picture has none and is shown at once.
  expect(subjects.map(({ id, show }) => [id, show])).toEqual([
    [1, false],
    [3, true],
  ])
})

test("a column's own fields override the usual ones", () => {
  const { subjects } = readColumns([
    { ...column('subject-goods'), column_param: { limit: 8, is_video: 1 } },
    { ...column('column-menus-1'), column_param: null },
  ])
  // `column_param` is spread last, so its limit of 8 replaces the usual 12. A null there adds
  // nothing. Only goods of an activity get an `activity_id`, which is the id of the column.
  expect(subjects.map(columnQuery)).toEqual([
    { page: 1, limit: 8, is_video: 1 },
    { activity_id: 30, page: 1, limit: 12 },
  ])
})

const image = (name: string, ios_show?: number | string) => ({ image: name, ios_show })
const adverts = (...list: object[]) => ({ index: { swiper: { list: list as { image: string }[] } } })

/**
 * Puts the data into the shape that the readers rely on, so an empty list or a missing value still
 * ends up with nested lists.
 */
const asRead = (m_adv_list: unknown) => read<SiteConfig>({ m_adv_list }, siteConfigShape).m_adv_list

// The third value is for other platforms, the fourth for iOS. Only an `ios_show` of 0, as number
// or text, hides an advert; a missing one does not. The placeholder itself has 0, so iOS shows
// nothing for a site without adverts.
test.each<[string, unknown, string[], string[]]>([
  ['all', adverts(image('a'), image('b', 1)), ['a', 'b'], ['a', 'b']],
  ['some not on iOS', adverts(image('a', 0), image('b', '0'), image('c')), ['a', 'b', 'c'], ['c']],
  ['a list in place of the record', [], ['more'], []],
  ['an empty record', {}, ['more'], []],
  ['nothing', undefined, ['more'], []],
])('adverts: %s', (_, list, elsewhere, onIos) => {
  // The address of the placeholder depends on the configuration, so only its ending is compared.
  const names = (isIos: boolean) =>
    readAdverts(asRead(list), isIos).map((advert) =>
      advert.image.endsWith('/more.jpg') ? 'more' : advert.image,
    )
  expect([names(false), names(true)]).toEqual([elsewhere, onIos])
})

test('only the first notice is shown, if there is one', () => {
  const notice = { id: 1, image: 'a' }
  // `readNotice` takes the first entry as it is, so the null in front has to be gone after reading
  // the shape.
  expect(
    readNotice(asRead({ popbox: { popUps: { list: [null, notice, { id: 2, image: 'b' }] } } })),
  ).toMatchObject(notice)
  for (const none of [undefined, [], {}, { popbox: {} }, { popbox: { popUps: { list: [] } } }])
    expect(readNotice(asRead(none))).toBeUndefined()
})

const { ZRGoodsDetailPage, ZRGiftGoodsListPage, ZRProblemArticlePage } = router
// "http" is tested first, so "site=" inside an address doesn't matter. Only the first question
// mark ends the name: "from=a?b" stays whole. An empty name leads nowhere, even if a page has an
// empty `href`.
test.each<[string, ReturnType<typeof readLink>]>([
  ['https://a.cn/?x=site=hz', { to: 'web', url: 'https://a.cn/?x=site=hz' }],
  ['site=hz', { to: 'site', code: 'hz' }],
  ['goodsDetails?id=5&from=a?b', { to: 'page', entry: ZRGoodsDetailPage, query: asLink('id=5&from=a?b') }],
  ['gift', { to: 'page', entry: ZRGiftGoodsListPage, query: asLink('') }],
  ['problem?type=2', { to: 'page', entry: ZRProblemArticlePage, query: asLink('type=2') }],
  ['nothing?id=1', { to: 'nowhere' }],
  ['?id=1', { to: 'nowhere' }],
])('link: %s', (link, target) => expect(readLink(link)).toEqual(target))

const site = (site_id: number, site_code: string) => ({ site_id, site_code }) as SiteItem
// The site code decides most entries, but the refund entry 24 depends on the id, so "sh" needs its
// id 5. Entry 4 appears only where gifts are allowed.
test.each<[SiteItem, boolean, number[]]>([
  [site(1, 'www'), true, [1, 21, 22, 11, 4, 3]],
  [site(2, 'hz'), false, [1, 21, 11, 3]],
  [site(5, 'sh'), false, [1, 21, 23, 11, 24, 3]],
  [site(9, 'tz'), false, [1, 21, 11, 41, 42, 3]],
  [site(12, 'hqb'), false, [1, 21, 22, 11, 31, 32, 33, 34, 35, 36, 3]],
])('menu of $site_code', (market, allowGift, codes) => {
  const menus = menusOf(market, allowGift)
  expect(menus.map(({ code }) => code)).toEqual(codes)
  // All lists get the site. The gift list shows the current site by itself.
  for (const { code, query } of menus)
    expect(query?.site).toBe([1, 4].includes(code) ? undefined : market.site_code)
})

test('a notice is shown again after a day, and each site shows its own', () => {
  const day = 86400000
  const first = rememberNotice(undefined, 'www', 501, 0)!
  // One millisecond short of a day: 0 + 86400000 is still greater than `now`. The id counts as the
  // same although it is text this time.
  expect(rememberNotice(first, 'www', '501', day - 1)).toBeUndefined()
  const second = rememberNotice(first, 'hqb', 501, 5)!
  expect(second.popupNotice).toHaveLength(2)
  // After exactly a day the notice is due again. Its old entry is replaced by a new one at the
  // end, and that of "hqb" stays.
  expect(rememberNotice(second, 'www', '501', day)?.popupNotice).toEqual([
    { site_code: 'hqb', id: 501, time: 5 },
    { site_code: 'www', id: '501', time: day },
  ])
})

// A wide or square picture becomes 650 wide: 1300 × 800 is halved to 650 × 400. A tall one is
// limited by a height of 1000 and a width of 680, whichever scales it less: 900 × 1000 would fit
// the height, but the width makes it 680 × 755.6.
test.each([
  ['wide', 1300, 800, 650, 400],
  ['square', 100, 100, 650, 650],
  ['tall', 500, 1000, 500, 1000],
  ['hardly tall', 900, 1000, 680, 680 / 0.9],
])('a %s notice keeps its proportions and fits the screen', (_, width, height, wide, high) => {
  const size = noticeSize({ width, height })
  expect(size.width).toBeCloseTo(wide)
  expect(size.height).toBeCloseTo(high)
})
