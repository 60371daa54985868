/*
 * Pins platform codes, their order and the Taobao/Tmall titles to literal values, so changed
 * features or rows in `platformList` show up here.
 */
import { expect, test } from 'vitest'
import { getPlatform, getPlatformIdsList, getPlatformList, platformList } from './platformHelper'

test('shop platforms by feature', () => {
  // Code 2 comes twice because the Taobao and Tmall rows share it.
  expect(getPlatformIdsList(2)).toEqual([1, 2, 2, 3, 4, 6, 7, 9, 12])
  expect(getPlatformList(2).map(({ title, type }) => title + type)).toContain('天猫2')
  expect([3, 4, 11, 12, 13].map(getPlatformIdsList)).toEqual([
    [1, 2, 3, 4],
    [1, 2, 3, 4, 6, 7, 12],
    [],
    [5, 11, 13],
    [5, 6, 7, 9, 11, 12, 13],
  ])
  // Kind 1 keeps the whole list because each row has the order feature; 0 is no kind and takes the
  // default branch.
  expect([getPlatformList(1), getPlatformList(0)]).toEqual([platformList, platformList])
})

test('the shop type tells Taobao and Tmall apart', () => {
  expect([getPlatform(2, 1).title, getPlatform('2', 2).title, getPlatform(2).title]).toEqual([
    '淘宝',
    '天猫',
    '淘宝/天猫',
  ])
  expect([getPlatform('4').title, getPlatform(8), getPlatform(10, 1)]).toEqual(['抖音', {}, {}])
})
