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

/** The rows of an order's card that open a sheet. */
export type ConfigRow = OptionName | 'courier' | 'added' | 'coupon' | 'remark'

/** The user's hang tags and coupons are shared by all orders of the page, so a choice depends on those of the others. */
interface Shared {
  /** The SKUs of added services that are chosen for the other orders. */
  added: (order: SubmissionOrder) => ChosenSku[]
  /** The coupons, each with how many the other orders leave. */
  coupons: (order: SubmissionOrder) => CouponChoice[]
}

type Change = Partial<OrderConfig>

const PLATFORM_REMARK = { title: '代发备注', placeholder: '代发备注下单后将同步到平台订单备注~' }

/** Whether the order was sent while a sheet was open. Then the choice comes too late, and a toast says so. */
export function wasSentMeanwhile(order: SubmissionOrder): boolean {
  if (isLocked(order)) showMessage('订单已提交，本次修改未生效！')
  return isLocked(order)
}

/** Shows the price table of a courier, which is loaded only once. */
function usePriceTable(): (courier: PricedCourier, site: string) => void {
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
    const cached = tables.get(key)
    if (cached) return show(cached)
    void runAction({
      send: () => $api.order.loadCourierInfo({ courier_id }, site),
      onSuccess: ({ data }) => show(data.rule_list),
    })
  }
}

/** Returns a function that opens the sheet of a row. Only a tap on its "确定" changes the order. */
export function useOptionSheets(kind: SubmissionKind, shared: Shared) {
  const openSheet = useSheet()
  const { enterRemark } = useRemarkPopup()
  const explainCourier = usePriceTable()

  const chooseOn = (load: Parameters<typeof openSheet>[0], props: object) =>
    openSheet<Change>(load, (onChange) => ({ ...props, onChange }))

  async function askForChange(row: ConfigRow, order: SubmissionOrder): Promise<Change | void> {
    const config = order.config_info
    switch (row) {
      case 'courier':
        return chooseOn(() => import('../components/CourierSheet.vue'), {
          order,
          onExplain: (courier: PricedCourier) => explainCourier(courier, order.site_code),
        })
      case 'added':
        if (!config.added_list.length) return showMessage('非常抱歉，当前站点暂无增值服务！')
        return chooseOn(() => import('../components/AddedServicesSheet.vue'), {
          choice: { list: config.added_list, pieces: order.goods_count, others: shared.added(order) },
          chosen: config.added_select_sku,
        })
      case 'coupon':
        return chooseOn(() => import('../components/SubmitOrderCouponPopup.vue'), {
          coupons: shared.coupons(order),
          current: config.couponItem,
        })
      case 'remark': {
        const remark = await enterRemark(config.remark, kind === 'manual' ? undefined : PLATFORM_REMARK)
        return remark === undefined ? undefined : { remark }
      }
      default:
        return chooseOn(() => import('../components/OptionSheet.vue'), { option: optionOf(row, config) })
    }
  }

  return async function openOption(row: ConfigRow, order: SubmissionOrder): Promise<void> {
    if (isLocked(order)) return
    const change = await askForChange(row, order)
    if (change && !wasSentMeanwhile(order)) Object.assign(order.config_info, change)
  }
}
