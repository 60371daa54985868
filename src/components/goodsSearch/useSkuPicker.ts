import { type RequestError, toRequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { usePickers } from '@/platform'
import { $api } from '@/project/api'
import type { FoundGoods } from '@/project/records/foundGoods'
import type { SkuItem } from '@/project/records/goods'

type Goods = Pick<FoundGoods, 'goods_id' | 'sku_list'>

/** The sheet where the user chooses a SKU by the names of its spec values. */
export function useSkuPicker() {
  const { runAction } = useAction()
  const { pick } = usePickers()

  /** Resolves with undefined if the user closes the sheet. */
  async function pickSku<Sku extends { key_name: string }>(
    rows: Sku[],
    current?: string,
  ): Promise<Sku | undefined> {
    if (!rows.length) return void showMessage('该商品暂无可选规格！')
    return pick({
      title: '商品规格',
      rows,
      label: (sku) => sku.key_name,
      current: (sku) => sku.key_name === current,
    })
  }

  /** Search results have no SKUs. This loads them into `goods`, once, and returns false if that fails. */
  async function loadSkus(goods: Goods, site?: string): Promise<boolean> {
    let isLoaded = goods.sku_list.length > 0
    if (!isLoaded)
      await runAction({
        send: () =>
          $api.goods.loadGoodsDetail({ goods_id: goods.goods_id }, site).catch((thrown: unknown) => {
            const error = toRequestError(thrown)
            throw { ...error, msg: `加载失败，请点击重试！\n ${error.msg}` } satisfies RequestError
          }),
        onSuccess({ data }) {
          goods.sku_list = data.sku_list
          isLoaded = true
        },
      })
    return isLoaded
  }

  async function pickSkuOf(goods: Goods, site?: string, current?: string): Promise<SkuItem | undefined> {
    return (await loadSkus(goods, site)) ? pickSku(goods.sku_list, current) : undefined
  }

  return { loadSkus, pickSku, pickSkuOf }
}
