import { computed, reactive, shallowRef, watch } from 'vue'
import { doneIf } from '@/common/errors'
import { fenToYuan } from '@/common/money'
import { useFee } from '@/components/pay/useFee'
import { useAction, type Action } from '@/composables/useAction'
import { $api } from '@/project/api'
import { findRow } from '@/project/api/findRow'
import type { SiteInfo } from '@/project/records/common'
import type { CourierItem, SiteCouriers } from '@/project/records/courier'
import { deliverType, dfType } from '@/project/records/order'
import { emptyReceiver } from '@/project/records/receiver'
import {
  sendBackKind,
  sendBackStatus,
  sendBackWay,
  type SendBackBody,
  type SendBackFee,
} from '@/project/records/sendBack'
import { navigateTo, router } from '@/project/router'
import { validateFee, validateSave, type SendBackForm } from './rules'

/** By `site_id`. */
type Couriers = Record<string, SiteCouriers>

export const loadCouriers = async (): Promise<Couriers> =>
  (await $api.order.loadSiteConfig({ deliver_type: deliverType.normal, df_type: dfType.manual })).data

export const couriersAt = (couriers: Couriers | undefined, site: SiteInfo | undefined): CourierItem[] =>
  couriers?.[site?.site_id ?? '']?.wp_list ?? []

/** The application for the parcel with this number, while it waits for its courier. */
const findApplication = (number: string) =>
  findRow(
    $api.order.loadReturnSendBackList,
    { goods_type: sendBackKind.parcel, refund_record_no: number },
    ({ refund_record_no, order_status }) =>
      refund_record_no === number && order_status === sendBackStatus.waiting,
  )

export interface ApplicationOptions {
  /** The code of the site that holds the goods. */
  site: () => string | undefined
  /** What is sent back. When it changes, the fee is dropped. */
  goods: () => unknown
  /** Called once, when the application has been saved. */
  onSaved: (body: SendBackBody) => unknown
  /** Reloads the list from which the page was opened. */
  reload: () => unknown
}

/** A new application for a parcel or for stocked goods: its form and fee, the payment and the request that saves it. */
export function useApplication({ site, goods, onSaved, reload }: ApplicationOptions) {
  const form = reactive<SendBackForm>({ way: sendBackWay.courier, receiver: emptyReceiver() })
  const fee = shallowRef<SendBackFee>()
  const feeAction = useAction()
  const saveAction = useAction()
  const { confirmPayment } = useFee()

  /** Everything that the fee depends on, as a text to compare. */
  const feeBasis = computed(() => {
    const { province_id, city_id, district_id } = form.receiver
    const region = [province_id, city_id, district_id].map(String)
    return JSON.stringify([site(), goods(), form.way, form.courier?.id, region])
  })
  watch(feeBasis, () => (fee.value = undefined), { flush: 'sync' })

  function loadFee(body: SendBackBody): Promise<void> {
    const requestedBasis = feeBasis.value
    return feeAction.runAction({
      validate: () => validateFee(form),
      send: () => $api.order.calculateSendBackAmount(body, site()),
      onSuccess: ({ data }) => requestedBasis === feeBasis.value && (fee.value = data),
    })
  }

  /** `body` and site are taken at the start, because the form can change while the user pays or confirms. */
  function save(body: SendBackBody, checks: Pick<Action<unknown>, 'validate' | 'confirm'>): Promise<void> {
    const siteCode = site()
    const { courier_no } = body
    return saveAction.runAction({
      ...checks,
      content: () => body,
      send: () => $api.order.addReturnSendBack(body, siteCode),
      // Only a parcel can be looked up: it is sent back once, the same stock any number of times.
      findOutcome: courier_no ? async () => doneIf(await findApplication(courier_no)) : undefined,
      whereToCheck: {
        subject: courier_no ? `parcel to send back ${courier_no}` : form,
        text: '查看退件寄回',
        open: () => navigateTo(router.ZRReturnSendBackPage),
      },
      once: true,
      onSuccess: () => onSaved(body),
      reload,
    })
  }

  const payAndSave = (body: SendBackBody): Promise<void> =>
    save(body, {
      validate: () => validateSave(form, Boolean(fee.value)),
      confirm: () => confirmPayment(fenToYuan(fee.value?.payment_money)),
    })

  return { form, fee, loadFee, save, payAndSave }
}
