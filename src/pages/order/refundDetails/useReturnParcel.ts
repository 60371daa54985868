/*
 * Holds the form in which a user enters the parcel of a return. A watcher fills it from the
 * current request, `edit` opens it once the couriers are loaded, and `save` checks and sends it.
 * After success the values are written back into the request object that the caller passed in, so
 * its holder sees them without loading again.
 */
import { reactive, watch } from 'vue'
import { doneIf } from '@/common/errors'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { CourierCompany, RefundItem } from '@/project/records/refund'

const MIN_NUMBER_LENGTH = 6

/**
 * The string '0' also means no courier. It is truthy, so it needs its own comparison.
 */
export const hasParcel = ({ courier_id }: RefundItem): boolean => Boolean(courier_id) && courier_id !== '0'

export interface ParcelForm {
  editing: boolean
  number: string
  courier?: CourierCompany
  couriers: CourierCompany[]
  edit(): Promise<void>
  save(request: RefundItem): Promise<void>
}

/** Edits the courier and the number of the parcel with which the user returns the goods of the current request. */
export function useReturnParcel(current: () => RefundItem | undefined): ParcelForm {
  const { runAction } = useAction()
  const form = reactive<ParcelForm>({ editing: false, number: '', couriers: [], edit, save })

  watch(current, (request, before) => {
    // Resets the form only for a different request. When the same one is loaded again, `editing`
    // stays as it is, but a stored parcel still replaces the number and courier entered so far.
    if (request?.id !== before?.id) Object.assign(form, { editing: false, number: '', courier: undefined })
    if (!request || !hasParcel(request)) return
    form.number = request.courier_no
    form.courier = {
      id: request.courier_id,
      code: request.courier_code,
      logistics_company: request.courier_name,
    }
  })

  async function edit(): Promise<void> {
    // The couriers are loaded once per form; later calls open it at once. If loading fails, the
    // list stays empty and the next call tries again.
    if (form.couriers.length) form.editing = true
    else
      await runAction({
        send: () => $api.order.loadCourierList(),
        onSuccess({ data }) {
          // Companies without a code can't be chosen, as the code is sent along with the parcel.
          form.couriers = data.filter(({ code }) => code)
          form.editing = true
        },
      })
  }

  // Returns the text of the first problem, or an empty string if there is none. The number is
  // checked first and counted without outer spaces: ' 12345 ' has five characters and fails.
  function validateSave(): string {
    if (form.number.trim().length < MIN_NUMBER_LENGTH) return '请填写正确的退货快递单号！'
    return form.courier?.id ? '' : '请选择退货快递公司！'
  }

  function save(request: RefundItem): Promise<void> {
    const { order_id, refund_type } = request
    // Copied when `save` is called, so what is sent, looked up and written back stays the same
    // even if the form changes during the request.
    const parcel = {
      courier_id: form.courier?.id ?? '',
      courier_name: form.courier?.logistics_company ?? '',
      courier_code: form.courier?.code ?? '',
      courier_no: form.number.trim(),
    }
    return runAction({
      validate: validateSave,
      content: () => ({ order_id, refund_type, ...parcel }),
      send: $api.order.updateOrderRefundCourier,
      async findOutcome() {
        const [now] = (await $api.order.loadOrderRefundRecord({ order_id })).data
        return doneIf(now?.courier_no === parcel.courier_no && isSameId(now.courier_id, parcel.courier_id))
      },
      onSuccess() {
        Object.assign(request, parcel)
        showSuccess('修改完成！')
        form.editing = false
      },
    })
  }

  return form
}
