import { shallowRef } from 'vue'
import { outcomeOf } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { useHandOver } from '@/common/handOver'
import type { Page } from '@/common/mixin'
import { router } from '@/common/router'
import { useAction } from '@/common/submit'
import { asOrderReceiver } from '@/components/address/receiver'
import { isBeingOrdered } from '@/pages/shopCart/ordering'
import { openPage } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import {
  linesOf,
  type PtOrderGoodsItem,
  type PtOrderInfo,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { $user } from '@/project/user'
import type { OrderList } from './orderList'
import { bindType, breakUp, movesWith, split } from './rows'
import { dropShippingFault, dropShippingRows, dropShippingWarning, giftFault } from './submitChecks'

const TEMPORARY = '临时修改提示'
const NOT_SUBMITTED = '下单失败，请点击重试！'

const orderingFault = (rows: PtOrderItem[]): string =>
  rows.some((row) => row.orders.some(isBeingOrdered)) ? '所选订单正在下单，请稍候！' : ''

export type RowActions = ReturnType<typeof useRowActions>

/** What the user does with the rows of the platform order list. */
export function useRowActions(
  page: Pick<Page, 'confirm' | 'alert' | 'navigateTo'>,
  pt_id: string,
  { list, replaceRows }: OrderList,
) {
  const { run } = useAction()
  const handOver = useHandOver('操作失败，请重新点击！')
  const agrees = async (title: string, content: string) =>
    (await page.confirm({ title, content })) === 'confirm'
  const replace = (row: PtOrderItem, rows: PtOrderItem[]) =>
    replaceRows((one) => (one.key === row.key ? rows : [one]))

  /** A reload can end while another page edits the row: its answer then has nowhere to go, and the user is told. */
  function isStillListed(row: PtOrderItem): boolean {
    const isListed = list.rows.some(({ key }) => key === row.key)
    if (!isListed)
      void page.alert({ title: '操作提示', content: '订单列表已刷新，本次修改未生效，请重新操作！' })
    return isListed
  }

  /** The lines that sell the same SKU in the same shop. */
  const linesLike = ({ s_id }: PtOrderItem, { goods_id, sku_id }: PtOrderGoodsItem) =>
    list.rows
      .filter((row) => isSameId(row.s_id, s_id))
      .flatMap(linesOf)
      .filter((line) => isSameId(line.goods_id, goods_id) && isSameId(line.sku_id, sku_id))

  async function unmerge(row: PtOrderItem): Promise<void> {
    if (
      !(await agrees(
        '拆分提示',
        '注意拆分的订单仅本地使用，刷新订单将重置回合单状态，是否确定将当前合单重新拆分为多个订单？',
      ))
    )
      return
    if (!isStillListed(row)) return
    replace(row, breakUp(row))
    showSuccess('订单拆分完成！')
  }

  const changeAddress = (row: PtOrderItem) =>
    openPage('/pages/mine/shippingAddress/edit/edit', {
      query: { type: 3 },
      events: {
        reloadDatas(address) {
          if (!isStillListed(row)) return
          Object.assign(row, asOrderReceiver(address), { is_temp_address: 1 })
          void page.alert({
            title: TEMPORARY,
            content: '当前订单临时修改地址完成，可通过右上角’买家信息‘查看，需注意刷新将重置！',
          })
        },
      },
    })

  async function suspend(row: PtOrderItem): Promise<void> {
    const question = row.is_gq
      ? '此操作将取消挂起该订单，是否继续？'
      : '此操作将挂起该订单（可通过菜单右侧筛选进行查看），是否继续？'
    if (!(await agrees('操作提示', question))) return
    const body = { pt_id, shop_id: row.s_id, daifa_status: row.is_gq ? 0 : 1 }
    // A row whose orders were lost still has their numbers.
    const numbers = row.orders_info.length ? row.orders_info.map(({ order_sn }) => order_sn) : row.orders
    const send = (order_sn: string) =>
      outcomeOf(() => $api.order.updateDropShippingOrderGuaqi({ ...body, order_sn }))
    await run({
      send: () => Promise.all(numbers.map(send)),
      accepted(outcomes) {
        const failures = outcomes.flatMap((outcome) => (outcome.kind === 'done' ? [] : outcome))
        const unknown = failures.find(({ kind }) => kind === 'unknown')
        if (unknown) showError(unknown.error.msg)
        else if (failures.length === numbers.length)
          return showError(`订单挂起失败：${failures.at(-1)?.error.msg ?? ''}`)
        else showSuccess(failures.length ? '该订单内部分订单挂起成功！' : '订单挂起成功，可通过筛选查看！')
        if (failures.length) list.refresh()
        else replaceRows((one) => (movesWith(row, one) ? [] : [one]))
      },
    })
  }

  function setDrop(row: PtOrderItem, line: PtOrderGoodsItem): Promise<void> {
    const { goods_id, sku_id } = line
    const is_set_df = line.is_set_df === 1 ? 0 : 1
    return run({
      send: () =>
        $api.order.updateDropShippingOrderGoodsDFStatus({
          pt_id,
          shop_id: row.s_id,
          goods_id,
          sku_id,
          is_set_df,
        }),
      accepted() {
        for (const one of linesLike(row, line)) one.is_set_df = is_set_df
      },
    })
  }

  function bindGoods(type: number, row: PtOrderItem, line: PtOrderGoodsItem): Promise<void> {
    function reloadDatas(kind: number, { gl_info }: Partial<PtOrderGoodsItem>): void {
      if (kind === bindType.permanent || !gl_info) {
        // The rows stay when the refresh fails: they must not ship the former goods then.
        for (const one of linesLike(row, line))
          Object.assign(one.gl_info, { bind_items: [], isSetByUser: true })
        return list.refresh({ mask: true })
      }
      if (!isStillListed(row)) return
      Object.assign(line.gl_info, {
        goods_site_info: gl_info.goods_site_info,
        bind_items: [...gl_info.gl_info],
        isSetByUser: true,
      })
      void page.alert({ title: TEMPORARY, content: '当前订单已临时修改代发商品，需注意刷新将重置代发商品！' })
    }
    return handOver($user.saveDropShippingOrderGoodsContent(line), () =>
      openPage('/pages/e-commerce/dropshipping/order/bindGoods/bindGoods', {
        query: { type, shopId: row.s_id, platform: pt_id },
        events: { reloadDatas },
      }),
    )
  }

  function splitOrder(row: PtOrderItem, order: PtOrderInfo): Promise<void> {
    // The page answers with copies; a binding that is still under way will reach the list's own lines.
    const own = (copy: PtOrderGoodsItem) => order.items.find(({ id }) => isSameId(id, copy.id)) ?? copy
    return handOver($user.saveDropShippingOrderItemContent(order), () =>
      openPage('/pages/e-commerce/dropshipping/order/splitOrder/splitOrder', {
        query: { order: order.order_sn, platform: pt_id },
        events: {
          reloadDatas(copies) {
            const groups = copies.map((group) => group.map(own))
            if (isStillListed(row)) replace(row, split(row, order, groups))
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
    await run({
      send: () =>
        $api.order.changeDropShippingOrderRemark({
          shop_id: row.s_id,
          platform_order_id: order.order_sn,
          platform_type: pt_id,
          is_append,
          remark,
          star: 0,
        }),
      accepted({ msg }) {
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
