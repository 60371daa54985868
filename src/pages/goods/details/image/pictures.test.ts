/*
 * Checks that the picture search gets each address once, while saving keeps repeated files.
 */
import { expect, test } from 'vitest'
import type { GoodsDetails } from '@/project/records/goods'
import { savingGroups, searchAddresses } from './pictures'

/**
 * 'a' and 'b' each occur in two places, so both the removal and the keeping of duplicates show.
 */
const goods = {
  image_url: 'a',
  video_url: 'v',
  goods_image: [{ url: 'b' }, { url: 'a' }],
  image_desc: [{ url: 'c' }, { url: 'b' }],
} as GoodsDetails

test('each picture is offered once for the search, and every file for saving', () => {
  expect(searchAddresses(goods)).toEqual(['a', 'b', 'c'])
  // An empty main picture is left out, and 'a' moves to its place in goods_image.
  expect(searchAddresses({ ...goods, image_url: '' })).toEqual(['b', 'a', 'c'])
  const files = (record: GoodsDetails) =>
    savingGroups(record).flatMap((group) => group.files.map(({ url }) => url))
  expect(files(goods)).toEqual(['v', 'b', 'a', 'c', 'b'])
  expect(files({ ...goods, video_url: '' })).toEqual(['b', 'a', 'c', 'b'])
})
