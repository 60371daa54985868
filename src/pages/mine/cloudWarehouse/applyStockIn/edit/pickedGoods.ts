import { storageKey } from '@/common/config'
import { having } from '@/common/shape'
import { storedList } from '@/common/stored'
import { storage } from '@/platform'
import type { WithId } from '@/project/records/common'
import type { WarehouseGoodsRow } from '@/project/records/warehouse'

/** Goods chosen for a stock-in. Those of a saved application are known by their id alone at first. */
export type PickedGoods = WithId & Partial<Pick<WarehouseGoodsRow, 'title' | 'goods_sn' | 'goods_img'>>

const KEY = storageKey('cloudWarehouse_applyStockIn_selectGoods')

/** The hand-over from the editor to the goods picker. */
export const pickedGoods = {
  save: (goods: PickedGoods[]): Promise<void> => storage.setAsync(KEY, goods),
  get: () =>
    storedList<PickedGoods>(
      KEY,
      having<PickedGoods>('id', { title: 'text', goods_sn: 'text', goods_img: 'text' }),
    ),
}
