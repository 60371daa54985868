import { computed, ref, shallowRef, type Ref } from 'vue'
import { showMessage } from '@/common/feedback'
import { useExplanation } from '@/components/order/useExplanation'
import type { Page } from '@/composables/usePage'
import type { ShopOrderConfig } from '@/project/records/orderConfig'
import { configExplainData } from '@/project/records/orderConfigOptions'
import { lowStockText } from './addedServices'
import { calculateAmounts } from './amounts'
import { couponChoices } from './coupons'
import type { Offer } from './offer'
import { couriersFor, createOrderConfig } from './orderConfig'
import {
  isCreated,
  type ChosenSku,
  type OrderDraft,
  type OrderSite,
  type SiteOffer,
  type SubmissionKind,
  type SubmissionOrder,
} from './submission'
import { useCourierPrices } from './useCourierPrices'
import { useOptionSheets } from './useOptionSheets'
import { useTips } from './useTips'

/** For a site that is missing in the reply: its orders get no courier, so they can't be sent. */
const NO_OFFER: SiteOffer = { wp_list: [], wp_lp_list: [], added_list: [] }

/**
 * The state of a page that creates orders: the orders with their options, prices and amounts, the tips, and the sheets
 * of the options. The page loads what it offers with `loadOffer`, calls `setOrders`, and sends them with `useCreation`.
 */
export function useSubmission<Draft extends OrderDraft>(page: Page, kind: SubmissionKind) {
  type Order = Draft & SubmissionOrder

  const dataList = ref([]) as Ref<Order[]>
  const offer = shallowRef<Offer>()
  const queueTip = useTips()
  const siteOffer = ({ site_id }: OrderSite): SiteOffer => offer.value?.siteList[site_id] ?? NO_OFFER

  function warnOfLowStock(drafts: Draft[]): void {
    const sites = [...new Map(drafts.map((draft) => [String(draft.site_id), draft])).values()]
    const content = sites.map((site) => lowStockText(site.site_name, siteOffer(site).added_list)).join('')
    if (content) queueTip({ content, closeKey: 'submitOrder_brand_prompt' })
  }

  /** Fills the page with these orders, each with its default options. */
  function setOrders(
    loaded: Offer,
    drafts: Draft[],
    defaultsOf: (draft: Draft) => Partial<ShopOrderConfig>,
  ): void {
    offer.value = loaded
    const reserved: ChosenSku[] = []
    dataList.value = drafts.map((draft) => {
      const context = { kind, site: siteOffer(draft), configInfo: loaded.configInfo, reserved }
      const config_info = createOrderConfig(draft, defaultsOf(draft), context)
      reserved.push(...config_info.added_select_sku)
      return { ...draft, config_info }
    })
    warnOfLowStock(drafts)
  }

  const notCreated = computed(() => dataList.value.filter((order) => !isCreated(order)))
  const otherConfigs = (order: SubmissionOrder) =>
    dataList.value.filter((other) => other !== order).map((other) => other.config_info)

  /** To be checked before all orders are changed at once. While they are being sent it is false, and a toast says so. */
  function canChangeAll(): boolean {
    const isSending = dataList.value.some((order) => order.isSending)
    if (isSending) showMessage('订单正在提交，请稍候！')
    return !isSending
  }

  const openOption = useOptionSheets(kind, {
    added: (order) => otherConfigs(order).flatMap((config) => config.added_select_sku),
    coupons: (order) =>
      couponChoices(
        offer.value?.couponList ?? [],
        otherConfigs(order).flatMap((config) => config.couponItem ?? []),
      ),
  })
  const showExplanation = useExplanation()

  return {
    kind,
    dataList,
    notCreated,
    totals: computed(() => calculateAmounts(dataList.value)),
    canChangeAll,
    queueTip,
    setOrders,
    openOption,
    explain: (option: number) => showExplanation(configExplainData(option)),
    loadCourierInfoByArea: useCourierPrices(
      page,
      () => notCreated.value,
      (order) => couriersFor(order, siteOffer(order)),
    ),
  }
}

/** The part that the components of all these pages use. */
export type Submission = Pick<ReturnType<typeof useSubmission>, 'kind' | 'totals' | 'openOption' | 'explain'>
