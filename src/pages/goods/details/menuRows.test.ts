/*
 * Checks which rows the goods menu offers, and in what order, for a site and for a kind of goods.
 */
import { expect, test } from 'vitest'
import { platformRows, toolRows } from './menuRows'

test.each([
  ['hqb', '拼多多 京东 抖音 小红书 快手 微信小店 快速上款'],
  ['www', '拼多多 淘宝 京东 抖音 小红书 快手 微信小店 快速上款'],
])('the platforms for goods of the site %s', (site_code, titles) => {
  expect(platformRows({ site_code }).map(({ title }) => title)).toEqual(titles.split(' '))
})

// Goods of type 2 lose 搜同款, and an empty link loses 云盘下载; the other rows stay.
test.each([
  [{ goods_type: 2, cloud_disk: '' }, '返回首页 复制链接 图片下载 错误反馈 更多'],
  [
    { goods_type: 1, cloud_disk: 'https://pan.example.com' },
    '返回首页 复制链接 图片下载 云盘下载 搜同款 错误反馈 更多',
  ],
])('the tools for %o', (goods, titles) => {
  expect(toolRows(goods).map(({ title }) => title)).toEqual(titles.split(' '))
})
