import { computed, ref } from 'vue'
import { askUntilKnown } from '@/common/askUntilKnown'
import { outcomeOf } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { useAction } from '@/composables/useAction'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { SkuItem } from '@/project/records/goods'
import type { LackOrderItem, LackSkuItem } from '@/project/records/shortage'
import { batchQuestion, skuWithSpec, stillShort, validateBatch, type ReplacementLine } from './replacement'

/** Replaces short goods in the orders. A changed line leaves `lines`, and its pieces are taken off `shortSkus`. */
export function useReplacement(page: Page, short: LackSkuItem[]) {
  const { busy: isSending, runAction } = useAction()
  const shortSkus = ref(short)
  const lines = ref<ReplacementLine[]>([])
  const ticked = computed(() => lines.value.filter((line) => line.isSelect))

  function setLines(rows: LackOrderItem[]): void {
    lines.value = rows.map((row) => ({
      ...row,
      sku_img: short.find(({ sku_id }) => isSameId(sku_id, row.sku_id))?.thumb_url,
    }))
  }

  /** Chooses the SKU with the same spec for each line, and ticks the lines that have one. */
  function matchSkus(skus: SkuItem[]): void {
    for (const line of lines.value) {
      line.reset_sku = skuWithSpec(skus, line.spec)
      line.isSelect = Boolean(line.reset_sku)
    }
  }

  function remove(line: ReplacementLine): void {
    lines.value = lines.value.filter((one) => one !== line)
    shortSkus.value = stillShort(shortSkus.value, line)
  }

  /** Takes the line's present price from its order, and returns whether the order has the chosen SKU by now. */
  async function hasChosenSku(line: ReplacementLine): Promise<boolean> {
    const { data } = await $api.order.loadOrderDetails({ order_id: line.order_id })
    const item = data.item.find((one) => isSameId(one.order_detail_id, line.order_detail_id))
    if (!item) return false
    line.product_price = item.product_price
    line.additional_price = item.additional_price
    return isSameId(item.sku_id, line.reset_sku?.sku_id)
  }

  /** An earlier change without a reply may have been carried out since. It then has changed the line's price, too. */
  async function updateUnanswered(): Promise<void> {
    page.showLoading()
    try {
      for (const line of ticked.value)
        if (line.error?.isUnanswered && (await hasChosenSku(line))) remove(line)
    } finally {
      page.hideLoading()
    }
  }

  async function send(line: ReplacementLine, goods_id: Id): Promise<void> {
    const { order_id, order_detail_id: detail_id, reset_sku } = line
    const outcome = await outcomeOf(() =>
      $api.order.updateOrderGoods({ order_id, detail_id, goods_id, sku_id: reset_sku!.sku_id }),
    )
    if (outcome.kind === 'done') return remove(line)
    // All further lines would be refused as well.
    if (outcome.error.status === pageState.noLogin) throw outcome.error
    const look = async () => (await hasChosenSku(line)) || undefined
    if (outcome.kind === 'unknown' && (await askUntilKnown(look))) return remove(line)
    line.error = outcome.error
  }

  /** One request after another, because each one charges or refunds the wallet. Fails if no line could be changed. */
  async function sendAll(goodsId: Id): Promise<void> {
    const batch = ticked.value
    for (const line of batch) {
      // The mask ends after 25 seconds.
      page.showLoading()
      await send(line, goodsId)
      if (!page.isOpen) return
    }
    if (ticked.value.length === batch.length) throw batch[0].error
  }

  async function showResult(): Promise<void> {
    if (!page.isOpen) return
    if (lines.value.length) return showMessage('改款完成')
    await page.alert({ title: '提示', content: '当前商品相关订单已全部批量修改完成。' })
    page.close()
  }

  async function confirm(): Promise<boolean> {
    await updateUnanswered()
    if (ticked.value.length)
      return (await page.confirm({ title: '换款提示', content: batchQuestion(ticked.value) })) === 'confirm'
    await showResult()
    return false
  }

  const submit = (goodsId: Id): Promise<void> =>
    runAction({
      validate: () => validateBatch(ticked.value),
      confirm,
      send: () => sendAll(goodsId),
      onSuccess: showResult,
    })

  return { shortSkus, lines, ticked, isSending, setLines, matchSkus, submit }
}
