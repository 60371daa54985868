/** The market goods that are being bound: the rows of the bind page. */
import { toAmount } from '@/common/money'
import type { FoundGoods } from '@/project/records/foundGoods'
import type { SkuItem } from '@/project/records/goods'
import { returnPolicy } from '@/project/records/goodsRules'
import type { BoundGoodsItem } from '@/project/records/platformOrder'

/** `sku_list` stays empty until the user opens the list of SKUs. */
export type BoundRow = BoundGoodsItem & { sku_list: SkuItem[] }

/** A permanent binding has the pieces to ship for each piece sold, a temporary one those for the whole line. */
export type CountField = 'product_count' | 'total_count'

export const blankRow = (): BoundRow => ({
  goods_id: 0,
  sku_id: 0,
  seller_id: 0,
  product_count: 0,
  total_count: 0,
  sku_price: 0,
  goods_discount: 0,
  sku_code: '',
  shop_name: '',
  goods_sn: '',
  key_name: '',
  goods_img: '',
  thumb_url: '',
  today_lack: '',
  sku_list: [],
})

export const toBoundRow = (goods: BoundGoodsItem | FoundGoods): BoundRow => ({ ...blankRow(), ...goods })

/** Lists a SKU that was bound before among the search results. */
export const toSearchResult = (goods: BoundGoodsItem): FoundGoods => ({
  refund_type: returnPolicy.none,
  ...toBoundRow(goods),
  price: goods.sku_price,
})

export function setSku(row: BoundRow, sku: SkuItem, countField: CountField): void {
  const { sku_id, key_name, goods_discount, additional_price, store_count, today_lack } = sku
  // The code belongs to the former SKU.
  if (sku_id !== row.sku_id) row.sku_code = sku.sku_code ?? ''
  Object.assign(row, { sku_id, key_name, goods_discount, additional_price, store_count, today_lack })
  Object.assign(row, { sku_price: toAmount(sku.price), thumb_url: sku.thumb_url, goods_img: sku.img_url })
  row[countField] ||= 1
}

/** Why these goods can't be bound, or ''. */
export function validateResult({ is_order, is_perfect }: FoundGoods): string {
  if (is_order === 0) return '该商品档口不支持下单，请重新选择！'
  return is_perfect ? '' : '该商品信息不完善，请联系客服完善后再绑定！'
}

/** The first error text, or ''. */
export function validateBinding(rows: BoundRow[], countField: CountField): string {
  if (!rows.length) return '代发商品不能为空！'
  for (const row of rows) {
    if (!row.goods_id) return '绑定代发商品列表内存在空商品'
    if (!row.key_name || !(row[countField] > 0)) return '请检查绑定代发商品列表内是否规格与数量是否正确！'
    if (row.xj_time) return '绑定代发商品中存在下架商品，请重新选择！'
    if (!row.store_count) return '绑定代发商品中的商品规格暂无库存，请重新选择！'
  }
  return ''
}
