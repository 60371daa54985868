import { shown } from '@/common/shown'
import type { OrderGoodsItem } from '@/project/records/order'

type Shown = 'thumb_url' | 'deliver_status_desc' | 'sku_code' | 'goods_sn' | 'product_price' | 'product_count'

/** The props with which `zr-goods-line` shows a goods line of an order. */
export const orderLineProps = (line: Pick<OrderGoodsItem, Shown>) => ({
  picture: line.thumb_url,
  state: line.deliver_status_desc,
  title: line.sku_code,
  spec: shown`货号:${line.goods_sn}`,
  price: line.product_price,
  count: line.product_count,
})
