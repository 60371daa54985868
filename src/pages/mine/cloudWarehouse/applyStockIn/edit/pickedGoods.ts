import { storageKey } from '@/common/config'
import { having } from '@/common/shape'
import { storedList } from '@/common/stored'
import { storage } from '@/platform'
import type { WithId } from '@/project/records/common'
import type { WarehouseGoodsRow } from '@/project/records/warehouse'

/** Goods chosen for a stock-in. Saved applications contain only their ids. */
export type PickedGoods = WithId & Partial<Pick<WarehouseGoodsRow, 'title' | 'goods_sn' | 'goods_img'>>

const KEY = storageKey('cloudWarehouse_applyStockIn_selectGoods')

/** Passes the chosen goods from the editor to the page that selects goods. */
export const pickedGoods = {
  save: (goods: PickedGoods[]): Promise<void> => storage.setAsync(KEY, goods),
  get: () =>
    storedList<PickedGoods>(
      KEY,
      having<PickedGoods>('id', { title: 'text', goods_sn: 'text', goods_img: 'text' }),
    ),
}
