import { shallowRef } from 'vue'
import { outcomeOf } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useHandOver } from '@/composables/useHandOver'
import type { Page } from '@/composables/usePage'
import { openPage } from '@/platform'
import { $api } from '@/project/api'
import { isBeingOrdered } from '@/project/beingOrdered'
import { addressEditor } from '@/project/pageLinks'
import type { Binding, PtOrderGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import { toPlatformReceiver } from '@/project/records/receiver'
import { router } from '@/project/router'
import { $user } from '@/project/user'
import { bindType, setBinding, type BindType } from './rows'
import * as sellerChanges from './sellerChanges'
import {
  dropShippingRows,
  dropShippingWarning,
  giftWarning,
  validateDropShipping,
  validateGifts,
} from './submitChecks'
import { suspensionResult } from './suspension'
import type { OrderList } from './useOrderList'

const TEMPORARY_TITLE = '临时修改提示'
const SUBMIT_FAILED = '下单失败，请点击重试！'

/** The error text if one of the rows is being ordered, or ''. */
const validateNotOrdering = (rows: PtOrderItem[]): string =>
  rows.some((row) => row.orders.some(isBeingOrdered)) ? '所选订单正在下单，请稍候！' : ''

export type RowActions = ReturnType<typeof useRowActions>

/** What the buttons of the platform order list do. */
export function useRowActions(
  page: Pick<Page, 'confirm' | 'alert' | 'navigateTo'>,
  pt_id: string,
  { list, changeRow, linesOfSameSku, replaceLateReply }: OrderList,
) {
  const { runAction } = useAction()
  const handOver = useHandOver('操作失败，请重新点击！')
  const confirmed = async (title: string, content: string) =>
    (await page.confirm({ title, content })) === 'confirm'

  /** While a row is being ordered it can't be changed: shows a toast and returns true. */
  function isLocked(row: PtOrderItem): boolean {
    const error = validateNotOrdering([row])
    if (error) showMessage(error)
    return Boolean(error)
  }

  async function unmerge(row: PtOrderItem): Promise<void> {
    if (isLocked(row)) return
    const question =
      '注意拆分的订单仅本地使用，刷新订单将重置回合单状态，是否确定将当前合单重新拆分为多个订单？'
    if (!(await confirmed('拆分提示', question))) return
    changeRow(row, sellerChanges.unmerge(row))
    showSuccess('订单拆分完成！')
  }

  function changeAddress(row: PtOrderItem): void {
    if (isLocked(row)) return
    openPage('/pages/mine/shippingAddress/edit/edit', {
      query: { type: addressEditor.temporary },
      events: {
        reloadDatas(address) {
          changeRow(row, sellerChanges.changeReceiver(row, toPlatformReceiver(address)))
          void page.alert({
            title: TEMPORARY_TITLE,
            content: '当前订单临时修改地址完成，可通过右上角’买家信息‘查看，需注意刷新将重置！',
          })
        },
      },
    })
  }

  function suspendOrResume(row: PtOrderItem): Promise<void> {
    const content = row.is_gq
      ? '此操作将取消挂起该订单，是否继续？'
      : '此操作将挂起该订单（可通过菜单右侧筛选进行查看），是否继续？'
    const body = { pt_id, shop_id: row.s_id, daifa_status: row.is_gq ? 0 : 1 }
    const send = (order_sn: string) =>
      outcomeOf(() => $api.order.updateDropShippingOrderGuaqi({ ...body, order_sn }))
    return runAction({
      validate: () => validateNotOrdering([row]),
      confirm: { title: '操作提示', content },
      send: () => Promise.all(row.orders.map(send)),
      onSuccess(outcomes) {
        const numbers = row.orders.filter((_, index) => outcomes[index].kind === 'done')
        if (numbers.length) changeRow(row, sellerChanges.removeOrders(row, numbers))
        const { text, isError, needsRefresh } = suspensionResult(outcomes)
        if (isError) showError(text)
        else showSuccess(text)
        if (needsRefresh) list.refresh()
      },
    })
  }

  /** Switches drop-shipping of a SKU on or off, for all orders of its shop. */
  function setDrop(row: PtOrderItem, line: PtOrderGoodsItem): Promise<void> {
    const { goods_id, sku_id } = line
    const is_set_df = line.is_set_df === 1 ? 0 : 1
    return runAction({
      send: () =>
        $api.order.updateDropShippingOrderGoodsDFStatus({
          pt_id,
          shop_id: row.s_id,
          goods_id,
          sku_id,
          is_set_df,
        }),
      onSuccess() {
        for (const one of linesOfSameSku(row, line)) one.is_set_df = is_set_df
        replaceLateReply()
      },
      onError: ({ isUnanswered }) => isUnanswered && list.refresh(),
    })
  }

  async function bindGoods(
    type: BindType,
    row: PtOrderItem,
    order: PtOrderInfo,
    line: PtOrderGoodsItem,
  ): Promise<void> {
    if (isLocked(row)) return
    const setTemporaryBinding = (binding?: sellerChanges.TemporaryBinding) =>
      changeRow(row, sellerChanges.setTemporaryBinding(row, order, line, binding))

    function onBoundPermanently({ gl_info, goods_site_info }: Binding): void {
      for (const one of linesOfSameSku(row, line)) {
        setBinding(one, gl_info)
        Object.assign(one.gl_info, { bind_status: 1, goods_site_info })
      }
      setTemporaryBinding(undefined)
      list.refresh({ mask: true })
    }

    function onBoundTemporarily({ gl_info, goods_site_info }: Binding): void {
      setTemporaryBinding({ goods_site_info, bind_items: gl_info })
      void page.alert({
        title: TEMPORARY_TITLE,
        content: '当前订单已临时修改代发商品，需注意刷新将重置代发商品！',
      })
    }

    await handOver($user.saveDropShippingOrderGoodsContent(line), () =>
      openPage('/pages/e-commerce/dropshipping/order/bindGoods/bindGoods', {
        query: { type, shopId: row.s_id, platform: pt_id },
        events: {
          reloadDatas(boundType, bound) {
            if (!bound) list.refresh()
            else if (boundType === bindType.permanent) onBoundPermanently(bound.gl_info)
            else onBoundTemporarily(bound.gl_info)
          },
        },
      }),
    )
  }

  async function splitOrder(row: PtOrderItem, order: PtOrderInfo): Promise<void> {
    if (isLocked(row)) return
    await handOver($user.saveDropShippingOrderItemContent(order), () =>
      openPage('/pages/e-commerce/dropshipping/order/splitOrder/splitOrder', {
        query: { order: order.order_sn, platform: pt_id },
        events: {
          reloadDatas(groups) {
            const ids = groups.map((lines) => lines.map(({ id }) => id))
            changeRow(row, sellerChanges.splitOrder(row, order, ids))
          },
        },
      }),
    )
  }

  /** The order whose seller remark is being edited, with its row. */
  const remarked = shallowRef<{ row: PtOrderItem; order: PtOrderInfo }>()

  const editRemark = (row: PtOrderItem, order: PtOrderInfo): void => void (remarked.value = { row, order })

  /** `is_append` is the answer to "是否覆盖" (overwrite), despite its name. */
  async function saveRemark(is_append: '0' | '1', remark: string): Promise<void> {
    const { row, order } = remarked.value ?? {}
    if (!row || !order || (!remark && !order.remark)) return void (remarked.value = undefined)
    await runAction({
      send: () =>
        $api.order.changeDropShippingOrderRemark({
          shop_id: row.s_id,
          platform_order_id: order.order_sn,
          platform_type: pt_id,
          is_append,
          remark,
          star: 0,
        }),
      onSuccess({ msg }) {
        showSuccess(msg)
        remarked.value = undefined
      },
      reload: () => list.refresh(),
    })
  }

  async function dropShip(rows: PtOrderItem[]): Promise<void> {
    const error = validateNotOrdering(rows) || validateDropShipping(rows, Number(pt_id))
    if (error) return showMessage(error)
    const record = dropShippingRows(rows)
    const warning = dropShippingWarning(rows)
    if (warning && !(await confirmed('下单提示', warning))) return
    const open = () => page.navigateTo(router.ZRSubmitDropShippingOrderPage, { platform: pt_id })
    await handOver($user.saveSubmitOrderContent(record, pt_id), open, SUBMIT_FAILED)
  }

  async function sendGifts(rows: PtOrderItem[]): Promise<void> {
    const error = validateNotOrdering(rows) || validateGifts(rows)
    if (error) return showMessage(error)
    const warning = giftWarning(rows)
    if (warning && !(await confirmed('下单提示', warning))) return
    const open = () => page.navigateTo(router.ZRSubmitGiftOrderPage, { platform: pt_id })
    await handOver($user.saveSubmitOrderContent(rows, pt_id), open, SUBMIT_FAILED)
  }

  return {
    unmerge,
    changeAddress,
    suspendOrResume,
    setDrop,
    bindGoods,
    splitOrder,
    remarked,
    editRemark,
    saveRemark,
    dropShip,
    sendGifts,
  }
}
