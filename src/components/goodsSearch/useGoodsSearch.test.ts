// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { imageTypeOf } from '@/common/imageBase64'
import { $api } from '@/project/api'
import { searchMode } from '@/project/records/foundGoods'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useGoodsSearch } from './useGoodsSearch'

const rows = (count: number, first = 0) =>
  Array.from({ length: count }, (_, at) => ({ goods_id: first + at }))
/**
 * Status 1 makes this a successful reply. `count` is the total over all pages, so it may exceed
 * the rows in `data`.
 */
const reply = (path: string, data: object[], count: number) => server.refuse(path, { status: 1, data, count })
const openSearch = (picture = () => '') => openPart(() => useGoodsSearch({ site: () => 'hz', picture }))

test.each([
  ['a.PNG', 'image/png'],
  ['a.JPG', 'image/jpg'],
  ['a.jpg?b.png', 'image/jpeg'],
  ['a_WEBP_m_1', 'image/webp'],
  ['a', 'image/jpeg'],
])('%s is sent as %s', (name, type) => expect(imageTypeOf(`https://cdn/${name}`)).toBe(type))

test('further pages belong to the last search, and each is loaded once', async () => {
  const { app, part: search } = await openSearch()
  await search.search()
  expect(app.toast()).toBe('请先选择店铺名称或者填写商品货号！')

  search.terms.goodsSn = 'A1'
  // 41 goods make two pages, and the second holds one row.
  reply('getGoodsList', rows(40), 41)
  await search.search()
  // Neither the new number nor the new mode may affect `next()`, which repeats the fields of the
  // last search. After the failure, page 1 and its 40 rows must remain.
  Object.assign(search.terms, { goodsSn: 'B2', mode: searchMode.picture })
  server.fail('getGoodsList')
  await search.next()
  expect([search.page, search.rows.length]).toEqual([1, 40])

  reply('getGoodsList', rows(1, 40), 41)
  await search.next()
  // Going back keeps the loaded rows, so the following `next()` finds all 41 and sends nothing.
  search.previous()
  await search.next()
  expect([search.page, search.pages, search.rows]).toMatchObject([2, 2, [{ goods_id: 40 }]])
  // Page 2 appears twice because its first request failed. The empty search at the start sent
  // none.
  expect(app.sent('getGoodsList')).toMatchObject(['1', '2', '2'].map((page) => ({ page, key: 'A1' })))
})

test('a search by picture loads all pages at once, and a toast tells if the picture is missing', async () => {
  let picture = ''
  const { app, part: search } = await openSearch(() => picture)
  const { image_url } = (await $api.goods.loadGoodsDetail({ goods_id: 10001 })).data
  search.terms.mode = searchMode.picture
  // The download fails before any search request is sent. No picture data is kept, so the next
  // search downloads again.
  picture = image_url.replace('/pictures/', '/nowhere/')
  await search.search()
  expect([app.toast(), app.isMasked()]).toEqual(['下载失败，状态码: 404', false])

  picture = image_url
  // All 90 rows come in one reply and are shown as 40, 40 and 10.
  reply('GlData_base64', rows(90), 90)
  await search.search()
  await search.next()
  await search.next()
  expect([search.page, search.rows.length]).toEqual([3, 10])
  // Exactly one request: neither the failed download nor the two page turns added another.
  expect(app.sent('GlData_base64')).toMatchObject([
    { crop: '3', base64: expect.stringMatching(/^data:image\//) },
  ])
})
