import { shallowRef } from 'vue'
import { outcomeOf } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { asOrderReceiver } from '@/components/address/receiver'
import { useAction } from '@/composables/useAction'
import { useHandOver } from '@/composables/useHandOver'
import type { Page } from '@/composables/usePage'
import { isBeingOrdered } from '@/pages/shopCart/ordering'
import { openPage } from '@/platform'
import { $api } from '@/project/api'
import type { PtOrderGoodsItem, PtOrderInfo, PtOrderItem } from '@/project/records/platformOrder'
import { router } from '@/project/router'
import { $user } from '@/project/user'
import { bindType, takeBinding } from './rows'
import {
  changeGoods,
  changeReceiver,
  markMoved,
  splitOrder as split,
  unmerge as takeApart,
} from './sellerChanges'
import { dropShippingFault, dropShippingRows, dropShippingWarning, giftFault } from './submitChecks'
import type { OrderList } from './useOrderList'

const TEMPORARY = '临时修改提示'
const NOT_SUBMITTED = '下单失败，请点击重试！'

const orderingFault = (rows: PtOrderItem[]): string =>
  rows.some((row) => row.orders.some(isBeingOrdered)) ? '所选订单正在下单，请稍候！' : ''

export type RowActions = ReturnType<typeof useRowActions>

/** What the user does with the rows of the platform order list. */
export function useRowActions(
  page: Pick<Page, 'confirm' | 'alert' | 'navigateTo'>,
  pt_id: string,
  { list, change, linesLike, dropLateReply }: OrderList,
) {
  const { runAction } = useAction()
  const handOver = useHandOver('操作失败，请重新点击！')
  const agrees = async (title: string, content: string) =>
    (await page.confirm({ title, content })) === 'confirm'

  /** What goes out must not differ from what the row shows. Tells the user to wait. */
  function isOrdering(row: PtOrderItem): boolean {
    const fault = orderingFault([row])
    if (fault) showMessage(fault)
    return Boolean(fault)
  }

  async function unmerge(row: PtOrderItem): Promise<void> {
    if (isOrdering(row)) return
    if (
      !(await agrees(
        '拆分提示',
        '注意拆分的订单仅本地使用，刷新订单将重置回合单状态，是否确定将当前合单重新拆分为多个订单？',
      ))
    )
      return
    change(row, (changes) => takeApart(changes, row))
    showSuccess('订单拆分完成！')
  }

  function changeAddress(row: PtOrderItem): void {
    if (isOrdering(row)) return
    openPage('/pages/mine/shippingAddress/edit/edit', {
      query: { type: 3 },
      events: {
        reloadDatas(address) {
          change(row, (changes) => changeReceiver(changes, row, asOrderReceiver(address)))
          void page.alert({
            title: TEMPORARY,
            content: '当前订单临时修改地址完成，可通过右上角’买家信息‘查看，需注意刷新将重置！',
          })
        },
      },
    })
  }

  async function suspend(row: PtOrderItem): Promise<void> {
    if (isOrdering(row)) return
    const question = row.is_gq
      ? '此操作将取消挂起该订单，是否继续？'
      : '此操作将挂起该订单（可通过菜单右侧筛选进行查看），是否继续？'
    if (!(await agrees('操作提示', question))) return
    const body = { pt_id, shop_id: row.s_id, daifa_status: row.is_gq ? 0 : 1 }
    const send = (order_sn: string) =>
      outcomeOf(() => $api.order.updateDropShippingOrderGuaqi({ ...body, order_sn }))
    await runAction({
      send: () => Promise.all(row.orders.map(send)),
      onSuccess(outcomes) {
        const moved = row.orders.filter((_, at) => outcomes[at].kind === 'done')
        if (moved.length) change(row, (changes) => markMoved(changes, row, moved))
        const failures = outcomes.flatMap((outcome) => (outcome.kind === 'done' ? [] : outcome))
        const unknown = failures.find(({ kind }) => kind === 'unknown')
        if (unknown) showError(unknown.error.msg)
        else if (!moved.length) return showError(`订单挂起失败：${failures.at(-1)?.error.msg ?? ''}`)
        else showSuccess(failures.length ? '该订单内部分订单挂起成功！' : '订单挂起成功，可通过筛选查看！')
        if (failures.length) list.refresh()
      },
    })
  }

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
        for (const one of linesLike(row, line)) one.is_set_df = is_set_df
        dropLateReply()
      },
    })
  }

  async function bindGoods(
    type: number,
    row: PtOrderItem,
    order: PtOrderInfo,
    line: PtOrderGoodsItem,
  ): Promise<void> {
    if (isOrdering(row)) return

    function reloadDatas(kind: number, { gl_info: { gl_info, goods_site_info } }: PtOrderGoodsItem): void {
      if (kind === bindType.permanent) {
        for (const one of linesLike(row, line)) {
          takeBinding(one, gl_info)
          Object.assign(one.gl_info, { bind_status: 1, goods_site_info })
        }
        change(row, (changes) => changeGoods(changes, row, order, line))
        return list.refresh({ mask: true })
      }
      const goods = { goods_site_info, bind_items: gl_info }
      change(row, (changes) => changeGoods(changes, row, order, line, goods))
      void page.alert({ title: TEMPORARY, content: '当前订单已临时修改代发商品，需注意刷新将重置代发商品！' })
    }

    await handOver($user.saveDropShippingOrderGoodsContent(line), () =>
      openPage('/pages/e-commerce/dropshipping/order/bindGoods/bindGoods', {
        query: { type, shopId: row.s_id, platform: pt_id },
        events: { reloadDatas },
      }),
    )
  }

  async function splitOrder(row: PtOrderItem, order: PtOrderInfo): Promise<void> {
    if (isOrdering(row)) return
    await handOver($user.saveDropShippingOrderItemContent(order), () =>
      openPage('/pages/e-commerce/dropshipping/order/splitOrder/splitOrder', {
        query: { order: order.order_sn, platform: pt_id },
        events: {
          reloadDatas(groups) {
            const ids = groups.map((lines) => lines.map(({ id }) => id))
            change(row, (changes) => split(changes, row, order, ids))
          },
        },
      }),
    )
  }

  /** The order whose seller remark is being edited. */
  const remarked = shallowRef<{ row: PtOrderItem; order: PtOrderInfo }>()

  const editRemark = (row: PtOrderItem, order: PtOrderInfo): void => void (remarked.value = { row, order })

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
        list.refresh()
        remarked.value = undefined
      },
    })
  }

  async function dropShip(rows: PtOrderItem[]): Promise<void> {
    const fault = orderingFault(rows) || dropShippingFault(rows, Number(pt_id))
    if (fault) return showMessage(fault)
    const record = dropShippingRows(rows)
    const warning = dropShippingWarning(rows)
    if (warning && !(await agrees('下单提示', warning))) return
    const open = () => page.navigateTo(router.ZRSubmitDropShippingOrderPage, { platform: pt_id })
    await handOver($user.saveSubmitOrderContent(record, pt_id), open, NOT_SUBMITTED)
  }

  async function sendGifts(rows: PtOrderItem[]): Promise<void> {
    const fault = orderingFault(rows) || giftFault(rows)
    if (fault) return showMessage(fault)
    const open = () => page.navigateTo(router.ZRSubmitGiftOrderPage, { platform: pt_id })
    await handOver($user.saveSubmitOrderContent(rows, pt_id), open, NOT_SUBMITTED)
  }

  return {
    unmerge,
    changeAddress,
    suspend,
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
