import { storageKey } from '@/common/config'
import { add } from '@/common/money'
import { having } from '@/common/shape'
import { shown } from '@/common/shown'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { lackGoodsShape, type LackGoodsItem, type LackGroupItem } from '@/project/records/shortage'

/** Adds stall, site, picture and the number of missing pieces to each of the stall's goods. */
export const withGoodsDetails = (group: LackGroupItem): LackGroupItem<LackGoodsItem> => ({
  ...group,
  goods_list: group.goods_list.map((goods) => ({
    ...goods,
    shop_name: group.seller_name,
    site_info: group.site_info,
    goods_img: goods.sku_list.at(-1)?.goods_img,
    lack_num: add(...goods.sku_list.map((sku) => sku.product_count)),
  })),
})

/** A message for the stall, with one line for each SKU. */
export const shortageText = ({ goods_list }: LackGroupItem): string =>
  goods_list
    .flatMap((goods) => goods.sku_list)
    .map((sku) => shown`${sku.sku_code}   ${sku.product_count}\n`)
    .join('')

const KEY = storageKey('lack_resetGoods')

/** Passes goods from the list to the page that replaces them. */
export const goodsToReplace = {
  save: (goods: LackGoodsItem): Promise<void> => storage.setAsync(KEY, goods),
  get: () => stored<LackGoodsItem | undefined>(KEY, having<LackGoodsItem>('goods_id', lackGoodsShape)),
  remove: (): void => storage.remove(KEY),
}
