import { computed, ref } from 'vue'
import { outcomeOf } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { SkuItem } from '@/project/records/goods'
import type { LackOrderItem, LackSkuItem } from '@/project/records/shortage'
import { batchQuestion, skuWithSpec, stillShort, validateBatch, type ReplacementLine } from './replacement'

/** Replaces short goods in the orders. A changed line leaves `lines`, and its pieces are taken off `shortSkus`. */
export function useReplacement(page: Page, short: LackSkuItem[]) {
  const shortSkus = ref(short)
  const lines = ref<ReplacementLine[]>([])
  const ticked = computed(() => lines.value.filter((line) => line.isSelect))
  const stage = ref<'choosing' | 'confirming' | 'sending'>('choosing')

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

  async function hasNewSku({ order_id, order_detail_id, reset_sku }: ReplacementLine): Promise<boolean> {
    const { data } = await $api.order.loadOrderDetails({ order_id })
    const line = data.item.find((one) => isSameId(one.order_detail_id, order_detail_id))
    return isSameId(line?.sku_id, reset_sku?.sku_id)
  }

  async function send(line: ReplacementLine, goods_id: Id): Promise<void> {
    const { order_id, order_detail_id: detail_id, reset_sku } = line
    const outcome = await outcomeOf(() =>
      $api.order.updateOrderGoods({ order_id, detail_id, goods_id, sku_id: reset_sku!.sku_id }),
    )
    const isChanged = outcome.kind === 'unknown' && (await hasNewSku(line).catch(() => false))
    if (outcome.kind !== 'done' && !isChanged) return void (line.err_msg = outcome.error.msg)
    lines.value = lines.value.filter((one) => one !== line)
    shortSkus.value = stillShort(shortSkus.value, line)
  }

  /** One request after another, because each one charges or refunds the wallet. */
  async function sendAll(batch: ReplacementLine[], goodsId: Id): Promise<void> {
    stage.value = 'sending'
    for (const line of batch) {
      page.showLoading()
      await send(line, goodsId)
      if (!page.isOpen) return
    }
    page.hideLoading()
    stage.value = 'choosing'
    if (lines.value.length) return showMessage('改款完成')
    await page.alert({ title: '提示', content: '当前商品相关订单已全部批量修改完成。' })
    page.close()
  }

  async function submit(goodsId: Id): Promise<void> {
    if (stage.value !== 'choosing') return
    const batch = ticked.value
    const error = validateBatch(batch)
    if (error) return showMessage(error)
    stage.value = 'confirming'
    const button = await page.confirm({ title: '换款提示', content: batchQuestion(batch) })
    if (button === 'confirm') await sendAll(batch, goodsId)
    else stage.value = 'choosing'
  }

  const isSending = computed(() => stage.value === 'sending')
  return { shortSkus, lines, ticked, isSending, setLines, matchSkus, submit }
}
