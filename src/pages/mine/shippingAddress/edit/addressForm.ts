import { read } from '@/common/shape'
import { isSameId } from '@/project/records/common'
import { emptyReceiver, receiverBody, typedFields } from '@/project/records/receiver'
import { addressShape, type ShippingAddress } from '@/project/records/user'

const emptyAddress: ShippingAddress = { id: 0, ...emptyReceiver(), is_default: 0 }

/** Reads the address from the page's query. Returns an empty address if it isn't valid JSON. */
export function addressFrom(json = '{}'): ShippingAddress {
  try {
    return { ...emptyAddress, ...read<ShippingAddress>(JSON.parse(json), addressShape) }
  } catch {
    return { ...emptyAddress }
  }
}

/** Whether the entry of the address book was saved from this form. */
export function isSameAddress(saved: ShippingAddress, form: ShippingAddress): boolean {
  const body = receiverBody(form)
  return (
    isSameId(saved.district_id, body.district_id) && typedFields.every((name) => saved[name] === body[name])
  )
}

export const addressBody = (form: ShippingAddress) => ({ ...receiverBody(form), is_default: form.is_default })
