// @vitest-environment jsdom
import { enableAutoUnmount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { byText, inPage, mountInPage } from '@/components/zrview-ui/libs/testPage'
import type { GoodsItem } from '@/project/records/goods'
import { goodsType, prepareGoods } from '@/project/records/goodsRules'
import { buyType } from '../skuSelection'
import GoodsSkuPopup from './GoodsSkuPopup.vue'

const showMessage = vi.hoisted(() => vi.fn())
vi.mock('@/common/feedback', async (original) => ({ ...(await original<object>()), showMessage }))
enableAutoUnmount(afterEach)

const sku = (key: string, key_name: string, store_count: number) => ({
  id: key,
  sku_id: `order-${key}`,
  key,
  key_name,
  price: '30.00',
  goods_discount: key_name === '蓝,M' ? 25 : 0,
  additional_price: key_name === '蓝,M' ? 2.5 : 0,
  store_count,
})
/** Goods with the SKUs red S, blue S and blue M. Takes the stock of each. */
const goodsOf = ([redS, blueS, blueM]: number[], fields: Partial<GoodsItem> = {}) => {
  const value = (value_id: number, name: string) => ({ value_id, value: name })
  const record = {
    goods_type: goodsType.market,
    is_order: 1,
    xj_time: 0,
    image_url: 'main',
    specs: {
      3: { spec_id: 3, spec_name: '尺码', is_upload_image: 0, data: [value(11, 'S'), value(12, 'M')] },
      8: { spec_id: 8, spec_name: '颜色', is_upload_image: 1, data: [value(101, '红'), value(102, '蓝')] },
    },
    sku_list: [sku('11_101', '红,S', redS!), sku('102_11', '蓝,S', blueS!), sku('12_102', '蓝,M', blueM!)],
    ...fields,
  }
  return prepareGoods(record as unknown as GoodsItem, 1)
}

const offered = () => inPage('.value').map((element) => element.textContent)
const summary = () => inPage('.summary')[0]?.textContent?.replace(/\s+/g, ' ').trim()
const tap = async (text: string) => {
  byText(text).click()
  await vi.dynamicImportSettled()
}

test('only values in stock are offered, and the choice stays when the popup closes and the goods are loaded again', async () => {
  const popup = mountInPage(GoodsSkuPopup, { props: { show: true, dataItem: goodsOf([5, 0, 5]) } })
  await vi.waitFor(() => expect(offered()).toEqual(['红', '蓝', 'S']))
  await tap('蓝')
  expect(offered()).toEqual(['红', '蓝', 'M'])
  expect(summary()).toBe('档口优惠价￥25￥30.00 附加费用: ￥2.50蓝,M')
  await tap('+')

  await popup.setProps({ show: false })
  await popup.setProps({ show: true, type: buyType.now, dataItem: goodsOf([5, 5, 5]) })
  expect(offered()).toEqual(['红', '蓝', 'S', 'M'])
  await tap('立即代发')
  expect(popup.emitted('confirm')).toEqual([
    [{ type: buyType.now, count: 2, item: expect.objectContaining({ id: '12_102' }) }],
  ])
})

test('if the chosen SKU is sold out after a reload, the user is told, and the first one in stock is chosen', async () => {
  const popup = mountInPage(GoodsSkuPopup, { props: { show: true, dataItem: goodsOf([0, 5, 5]) } })
  await vi.waitFor(() => expect(summary()).toContain('蓝,S'))
  await popup.setProps({ dataItem: goodsOf([5, 0, 5]) })
  expect(summary()).toContain('红,S')
  expect(showMessage.mock.calls).toEqual([['非常抱歉，当前规格已缺货！']])
  await popup.setProps({ dataItem: goodsOf([0, 0, 0]) })
  await tap('商品已下架')
  expect(popup.emitted('confirm')).toBeUndefined()
})

test.each([
  [{ is_order: 0 }, buyType.cart, '档口不支持下单'],
  [{ goods_type: goodsType.gift }, buyType.now, '立即代发'],
  [{ goods_type: goodsType.service }, buyType.cart, undefined],
  [{}, buyType.cart, '加入代发车'],
] as const)('the button for %j', async (fields, type, text) => {
  mountInPage(GoodsSkuPopup, { props: { show: true, type, dataItem: goodsOf([5, 5, 5], fields) } })
  await vi.waitFor(() => expect(offered()).toHaveLength(4))
  expect(inPage('footer')[0]?.textContent?.trim() || undefined).toBe(text)
})
