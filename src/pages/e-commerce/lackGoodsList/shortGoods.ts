import { storageKey } from '@/common/config'
import { add } from '@/common/money'
import { having } from '@/common/shape'
import { shown } from '@/common/shown'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { lackGoodsShape, type LackGoodsItem, type LackGroupItem } from '@/project/records/shortage'

/** Gives each goods of a stall what it needs to stand alone. */
export const completed = (group: LackGroupItem): LackGroupItem<LackGoodsItem> => ({
  ...group,
  goods_list: group.goods_list.map((goods) => ({
    ...goods,
    shop_name: group.seller_name,
    site_info: group.site_info,
    goods_img: goods.sku_list.at(-1)?.goods_img,
    lack_num: add(...goods.sku_list.map((sku) => sku.product_count)),
  })),
})

/** What the user sends to the stall: a line a SKU. */
export const shortageText = ({ goods_list }: LackGroupItem): string =>
  goods_list
    .flatMap((goods) => goods.sku_list)
    .map((sku) => shown`${sku.sku_code}   ${sku.product_count}\n`)
    .join('')

const KEY = storageKey('lack_resetGoods')

/** The hand-over to the restyle page. */
export const goodsToRestyle = {
  save: (goods: LackGoodsItem): Promise<void> => storage.setAsync(KEY, goods),
  get: () => stored<LackGoodsItem | undefined>(KEY, having<LackGoodsItem>('goods_id', lackGoodsShape)),
  remove: (): void => storage.remove(KEY),
}
