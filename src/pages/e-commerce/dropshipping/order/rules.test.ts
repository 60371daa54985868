import { expect, test } from 'vitest'
import type {
  BoundGoodsItem,
  PtOrderGoodsItem,
  PtOrderInfo,
  PtOrderItem,
} from '@/project/records/platformOrder'
import type { SiteItem } from '@/project/records/site'
import { validateBinding, blankRow } from './bindGoods/boundRows'
import { outerSkuCode } from './outerSkuCode'
import { bindingSiteCode, prepareRow } from './rows'
import { validateDropShipping, dropShippingRows, dropShippingWarning, validateGifts } from './submitChecks'

const sites = [{ site_id: 2, site_code: 'hz' }] as SiteItem[]

test.each<[string, object | undefined, string]>([
  [
    'ab_A1#88#红色_XL',
    { type: 1, siteCode: 'ab', shopName: 'A1', goodsSn: '88', specs: ['红色', 'XL'] },
    'ab',
  ],
  ['A1#88#红#色', { type: 0, siteCode: '', keyName: '红#色' }, 'own'],
  ['ab_A1#88#', undefined, 'own'],
  ['A 1#88#红色', undefined, 'own'],
  ['12_40_4_1', { type: 2, siteId: 2, skuId: 9 }, 'hz'],
  ['12_40_0_1', { siteId: Infinity }, 'own'],
  ['A1_88_3_1', { siteId: NaN }, 'own'],
  ['1_2_3', undefined, 'own'],
])('the outer code %s', (outer_sku_id, parsed, site) => {
  expect(outerSkuCode.parse(outer_sku_id)).toEqual(parsed && expect.objectContaining(parsed))
  expect(bindingSiteCode({ outer_sku_id, gl_info_site_code: 'own' }, sites)).toBe(site)
})

function line(own: Partial<PtOrderGoodsItem> = {}, sku: Partial<BoundGoodsItem> | null = {}, site = 'www') {
  const gl_info = sku ? [{ product_count: 2, store_count: 5, ...sku }] : []
  const goods_site_info = site ? { site_id: 1, site_code: site, site_name: '广州' } : undefined
  return {
    is_set_df: 1,
    goods_count: 3,
    goods_price: 10,
    goods_amount: 30,
    gl_info: { gl_info, goods_site_info },
    ...own,
  } as PtOrderGoodsItem
}
const order = (order_sn: string, ...items: PtOrderGoodsItem[]) => ({ order_sn, items }) as PtOrderInfo
const row = (orders_info: PtOrderInfo[], own: Partial<PtOrderItem> = {}, platform = 4) =>
  prepareRow({ s_id: 41, is_gq: 0, orders: [], orders_info, ...own } as unknown as PtOrderItem, platform)
const single = (...items: PtOrderGoodsItem[]) => row([order('A', ...items)])

test('a TikTok line is shown in yuan and ships its pieces for each piece sold', () => {
  const [one] = row([order('A', line())], { convert_order_money: { forexEnum: { oneMyToRmb: 1.617 } } }, 13)
    .orders_info[0].items
  expect([one.goods_price, one.goods_amount, one.gl_info.bind_items[0].total_count]).toEqual([
    16.17, 48.51, 6,
  ])
})

test.each<[string, PtOrderItem, string]>([
  ['suspended', row([], { is_gq: 1 }), '挂起订单'],
  ['without orders', row([]), '数据丢失'],
  ['in several packages', row([order('A', line())], { is_multiple_packages: 1 }), '多包裹'],
  ['of distribution goods', single(line({ inventory_type: 2 }, null)), '经销商品'],
  ['unbound', single(line({}, null)), '未绑定'],
  ['bound without a site', single(line({}, {}, '')), '未绑定'],
  ['of two sites', row([order('A', line()), order('B', line({}, {}, 'hz'))]), '不同站点'],
  ['without stock', single(line({}, { store_count: 0 })), '无库存'],
  ['off the shelf', single(line({}, { xj_time: 1 })), '下架'],
  [
    'with an order that is switched off',
    row([order('A', line()), order('B', line({ is_set_df: 0 }))]),
    '无法代发的内容',
  ],
])('a row %s is not drop-shipped', (_, faulty, words) => {
  expect(validateDropShipping([single(line()), faulty], 13)).toContain(words)
})

test('lines that are switched off are neither checked nor ordered, but gift orders check them', () => {
  const off = line({ is_set_df: 0, inventory_type: 2, refundStatus: 1 }, null, 'hz')
  const rows = [single(off, line({}, { today_lack: '缺' })), single(line({ refundStatus: 1 }))]
  expect(validateDropShipping(rows, 4)).toBe('')
  expect(dropShippingWarning(rows)).toContain('存在’缺货中‘、’正在申请售后‘的商品')
  expect(dropShippingRows(rows)[0]).toMatchObject({
    site_code: 'www',
    orders_info: [{ items: [{ is_set_df: 1 }] }],
  })
  expect(rows[0].orders_info[0].items).toHaveLength(2)
  expect(validateGifts(rows)).toContain('经销商品')
})

test('a temporary binding needs only the count for the whole line', () => {
  const rows = [{ ...blankRow(), goods_id: 1, key_name: 'M', store_count: 1, total_count: 2 }]
  expect([validateBinding(rows, 'total_count'), validateBinding(rows, 'product_count')]).toEqual([
    '',
    expect.stringContaining('规格与数量'),
  ])
})
