import { reactive, shallowRef } from 'vue'
import { toRequestError } from '@/common/errors'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { StockInDetail } from '@/project/records/warehouseStock'
import type { PickedGoods } from './pickedGoods'
import { skusOf, type StockInGoodsLine } from './rules'

/** The goods of a stock-in. Each has its line at once, and gets its SKUs when its details arrive. */
export function useGoodsLines(siteCode: () => string | undefined) {
  const list = shallowRef<StockInGoodsLine[]>([])
  /** Every line built so far, by site and goods: what is picked again comes back as it was left. */
  const cache = new Map<string, StockInGoodsLine>()

  async function load(line: StockInGoodsLine): Promise<void> {
    line.state = 'loading'
    try {
      const { data } = await $api.user.loadCloudWarehouseGoodsDetails({ id: line.goods.id }, siteCode())
      const { title, goods_sn, goods_img, sku_list } = data
      line.goods = { id: line.goods.id, title, goods_sn, goods_img }
      line.sku_list = skusOf(sku_list, line.saved)
      line.state = 'ready'
    } catch (thrown) {
      line.error = toRequestError(thrown).msg
      line.state = 'failed'
    }
  }

  function lineOf(goods: PickedGoods, all?: readonly StockInDetail[]): StockInGoodsLine {
    const key = `${siteCode()}/${goods.id}`
    const saved = all?.filter(({ user_goods_id }) => isSameId(user_goods_id, goods.id))
    const known = cache.get(key)
    const line =
      known ?? reactive<StockInGoodsLine>({ goods, state: 'loading', error: '', sku_list: [], saved })
    cache.set(key, line)
    if (!known || known.state === 'failed') void load(line)
    return line
  }

  function show(goods: readonly PickedGoods[], saved?: readonly StockInDetail[]): void {
    list.value = goods.map((one) => lineOf(one, saved))
  }

  function remove(line: StockInGoodsLine): void {
    list.value = list.value.filter((other) => other !== line)
  }

  return reactive({ list, show, load, remove })
}
