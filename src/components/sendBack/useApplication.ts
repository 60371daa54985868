import { computed, reactive, shallowRef, watch } from 'vue'
import { doneIf } from '@/common/errors'
import { fenToYuan } from '@/common/money'
import { emptyReceiver } from '@/components/address/receiver'
import { useFee } from '@/components/pay/useFee'
import { useAction, type Action } from '@/composables/useAction'
import { openPage } from '@/platform'
import { $api } from '@/project/api'
import { findRow } from '@/project/api/findRow'
import type { SiteInfo } from '@/project/records/common'
import type { CourierItem, SiteCouriers } from '@/project/records/courier'
import {
  sendBackKind,
  sendBackStatus,
  sendBackWay,
  type SendBackBody,
  type SendBackFee,
} from '@/project/records/sendBack'
import { feeFault, saveFault, type SendBackForm } from './rules'

/** By `site_id`. */
type Couriers = Record<string, SiteCouriers>

export const loadCouriers = async (): Promise<Couriers> =>
  (await $api.order.loadSiteConfig({ deliver_type: 0, df_type: 3 })).data

export const couriersAt = (couriers: Couriers | undefined, site: SiteInfo | undefined): CourierItem[] =>
  couriers?.[site?.site_id ?? '']?.wp_list ?? []

/** The new application for the parcel with this number. */
const findSendBack = (number: string) =>
  findRow(
    $api.order.loadReturnSendBackList,
    { goods_type: sendBackKind.parcel, refund_record_no: number },
    ({ refund_record_no, order_status }) =>
      refund_record_no === number && order_status === sendBackStatus.waiting,
  )

export interface ApplicationOptions {
  /** The code of the site that holds the goods. */
  site: () => string | undefined
  /** What is sent back. A fee holds only while this stays the same. */
  goods: () => unknown
  /** Runs once, when the application is saved and paid. */
  saved: (body: SendBackBody) => unknown
  /** Tells the list that the page was opened from. */
  reload: () => unknown
}

/** A new application, for a parcel or for stock: its form, its fee, and the way through payment to the server. */
export function useApplication({ site, goods, saved, reload }: ApplicationOptions) {
  const form = reactive<SendBackForm>({ way: sendBackWay.courier, receiver: emptyReceiver() })
  const fee = shallowRef<SendBackFee>()
  const asking = useAction()
  const saving = useAction()
  const { payFee, paying } = useFee()

  /** All that the fee depends on. */
  const terms = computed(() => {
    const { province_id, city_id, district_id } = form.receiver
    const region = [province_id, city_id, district_id].map(String)
    return JSON.stringify([site(), goods(), form.way, form.courier?.id, region])
  })
  watch(terms, () => (fee.value = undefined), { flush: 'sync' })

  function askFee(body: SendBackBody): Promise<void> {
    const asked = terms.value
    return asking.runAction({
      validate: () => feeFault(form),
      send: () => $api.order.calculateSendBackAmount(body, site()),
      onSuccess: ({ data }) => asked === terms.value && (fee.value = data),
    })
  }

  /** Stays true once it is saved, so that nothing is paid twice. */
  const busy = computed(() => paying.value || saving.busy.value)

  /** Body and site are fixed now: the form may change while the user pays or confirms. */
  function save(body: SendBackBody, agreement: Pick<Action<unknown>, 'validate' | 'confirm'>): Promise<void> {
    const siteCode = site()
    const { courier_no } = body
    return saving.runAction({
      ...agreement,
      send: () => $api.order.addReturnSendBack(body, siteCode),
      // A parcel is sent back once, but of the same stock more may follow.
      findOutcome: courier_no ? async () => doneIf(await findSendBack(courier_no)) : undefined,
      whereToCheck: {
        text: '查看退件寄回',
        open: () => openPage('/pages/e-commerce/returnSendBack/returnSendBack'),
      },
      goesOn: 'unmasked',
      onSuccess: () => saved(body),
      reload,
    })
  }

  const payAndSave = (body: SendBackBody): Promise<void> =>
    save(body, {
      validate: () => saveFault(form, Boolean(fee.value)),
      confirm: () => payFee(fenToYuan(fee.value?.payment_money)),
    })

  return { form, fee, busy, askFee, save, payAndSave }
}
