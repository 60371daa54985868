import { showMessage } from '@/common/feedback'
import { useRemarkPopup } from '@/components/order/useRemarkPopup'
import { useAction } from '@/composables/useAction'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import type { CourierRule, PricedCourier } from '@/project/records/courier'
import type { CouponChoice } from './coupons'
import { optionOf, type OptionName } from './options'
import {
  isLocked,
  type ChosenSku,
  type OrderConfig,
  type SubmissionKind,
  type SubmissionOrder,
} from './submission'

/** The rows of an order card that open a sheet. */
export type ConfigRow = OptionName | 'courier' | 'added' | 'coupon' | 'remark'

/** What an order shares with the page's other orders. */
interface Shared {
  /** The added SKUs of the others. */
  added: (order: SubmissionOrder) => ChosenSku[]
  /** The coupons that the others have left it. */
  coupons: (order: SubmissionOrder) => CouponChoice[]
}

type Change = Partial<OrderConfig>

const PLATFORM_REMARK = { title: '代发备注', placeholder: '代发备注下单后将同步到平台订单备注~' }

/** For what was chosen on a sheet: the order can have gone out while it was open. Tells the user that it was too late. */
export function hasGoneOut(order: SubmissionOrder): boolean {
  if (isLocked(order)) showMessage('订单已提交，本次修改未生效！')
  return isLocked(order)
}

/** A courier's price table, loaded at the first asking. */
function useCourierTable(): (courier: PricedCourier, site: string) => void {
  const openSheet = useSheet()
  const { runAction } = useAction()
  const tables = new Map<string, CourierRule[]>()

  return (courier, site) => {
    const { courier_id } = courier
    const key = `${site} ${courier_id}`
    const show = (rules: CourierRule[]) => {
      tables.set(key, rules)
      void openSheet(
        () => import('../components/CourierExplainPopup.vue'),
        () => ({ courier, rules }),
      )
    }
    const held = tables.get(key)
    if (held) return show(held)
    void runAction({
      send: () => $api.order.loadCourierInfo({ courier_id }, site),
      onSuccess: ({ data }) => show(data.rule_list),
    })
  }
}

/** Opens the sheet of an order's row. Each sheet works on a draft: only its "确定" changes the order. */
export function useOptionSheets(kind: SubmissionKind, shared: Shared) {
  const openSheet = useSheet()
  const { askRemark } = useRemarkPopup()
  const explainCourier = useCourierTable()

  const ask = (load: Parameters<typeof openSheet>[0], props: object) =>
    openSheet<Change>(load, (onChange) => ({ ...props, onChange }))

  async function changeOf(row: ConfigRow, order: SubmissionOrder): Promise<Change | void> {
    const config = order.config_info
    switch (row) {
      case 'courier':
        return ask(() => import('../components/CourierSheet.vue'), {
          order,
          onExplain: (courier: PricedCourier) => explainCourier(courier, order.site_code),
        })
      case 'added':
        if (!config.added_list.length) return showMessage('非常抱歉，当前站点暂无增值服务！')
        return ask(() => import('../components/AddedServicesSheet.vue'), {
          choice: { list: config.added_list, pieces: order.goods_count, others: shared.added(order) },
          chosen: config.added_select_sku,
        })
      case 'coupon':
        return ask(() => import('../components/SubmitOrderCouponPopup.vue'), {
          coupons: shared.coupons(order),
          current: config.couponItem,
        })
      case 'remark': {
        const remark = await askRemark(config.remark, kind === 'manual' ? undefined : PLATFORM_REMARK)
        return remark === undefined ? undefined : { remark }
      }
      default:
        return ask(() => import('../components/OptionSheet.vue'), { option: optionOf(row, config) })
    }
  }

  return async function openRow(row: ConfigRow, order: SubmissionOrder): Promise<void> {
    if (isLocked(order)) return
    const change = await changeOf(row, order)
    if (change && !hasGoneOut(order)) Object.assign(order.config_info, change)
  }
}
