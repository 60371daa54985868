import { reactive, shallowRef } from 'vue'
import { toRequestError } from '@/common/errors'
import { pageState } from '@/common/pageState'
import { useAction } from '@/composables/useAction'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { StockInDetail } from '@/project/records/warehouseStock'
import type { PickedGoods } from './pickedGoods'
import { skusOf, type StockInGoodsLine } from './rules'

/** The goods in the stock-in form. They are listed immediately, and get their SKUs when their details are loaded. */
export function useGoodsLines(siteCode: () => string | undefined) {
  const { showFailure } = useAction()
  const list = shallowRef<StockInGoodsLine[]>([])
  /** All lines created so far, by site and goods id: goods that are removed and chosen again keep their values. */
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
      const error = toRequestError(thrown)
      line.error = error.msg
      line.state = 'failed'
      // Opens the login page. Other errors only show in their line.
      if (error.status === pageState.noLogin) void showFailure(error)
    }
  }

  function loadFailed(): void {
    for (const line of list.value) if (line.state === 'failed') void load(line)
  }

  function getOrLoadLine(goods: PickedGoods, all?: readonly StockInDetail[]): StockInGoodsLine {
    const key = `${siteCode()}/${goods.id}`
    const saved = all?.filter(({ user_goods_id }) => isSameId(user_goods_id, goods.id))
    const cached = cache.get(key)
    const line =
      cached ?? reactive<StockInGoodsLine>({ goods, state: 'loading', error: '', sku_list: [], saved })
    cache.set(key, line)
    if (!cached || cached.state === 'failed') void load(line)
    return line
  }

  function show(goods: readonly PickedGoods[], saved?: readonly StockInDetail[]): void {
    list.value = goods.map((one) => getOrLoadLine(one, saved))
  }

  function remove(line: StockInGoodsLine): void {
    list.value = list.value.filter((other) => other !== line)
  }

  return reactive({ list, show, load, loadFailed, remove })
}
