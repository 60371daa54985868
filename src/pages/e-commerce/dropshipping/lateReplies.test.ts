// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { useGoodsSearch } from '@/components/goodsSearch/useGoodsSearch'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'

test("a search that ends after the results were cleared for another site doesn't show the former site's goods", async () => {
  const { app, part: search } = await openPart(() => useGoodsSearch({ site: () => 'www', picture: () => '' }))
  search.terms.goodsSn = '1'
  await search.search()
  // Without rows at this point, the empty list at the end would prove nothing.
  expect(search.rows).not.toEqual([])

  const release = server.hold('getGoodsList')
  const searching = search.search()
  await app.settle()
  // Clears the results while the second search still waits for its reply, which `release` then
  // lets through.
  search.show()
  release()
  await searching
  expect(search.rows).toEqual([])
})
