/*
 * Checks that `giveLocalValueIds` tells specs with an equal `spec_id` apart by their position: M
 * is first in its list and gets -1, L is second in the other and gets -2.
 */
import { expect, test } from 'vitest'
import { aSpec } from '@/components/zrmrv/upload/testRecords'
import type { UploadDatas } from '@/project/records/upload'
import { giveLocalValueIds } from './valueIds'

test('two specs with the same id each get their own value ids', () => {
  const spec_list = [aSpec('上衣', ['M'], { spec_id: 7 }), aSpec('裤子', ['S', 'L'], { spec_id: 7 })]
  const specs = ['M', 'L'].map((value) => ({ spec_id: 7, value, value_id: 0 }))
  giveLocalValueIds({ spec_list, sku_list: [{ specs }] } as UploadDatas)
  expect(specs.map(({ value_id }) => value_id)).toEqual([-1, -2])
})
