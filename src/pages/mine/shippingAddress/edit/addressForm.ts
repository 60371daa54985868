import { read } from '@/common/shape'
import { emptyReceiver, receiverBody } from '@/components/address/receiver'
import { addressShape, type ShippingAddress } from '@/project/records/user'

/** A temporary address is made for the opener alone, and saved to the book only on request. */
export const editorType = { add: 0, change: 1, temporary: 3 } as const

const emptyAddress: ShippingAddress = { id: 0, ...emptyReceiver(), is_default: 0 }

/** The address that the opener handed over as JSON; what can't be read gives an empty form. */
export function addressFrom(json = '{}'): ShippingAddress {
  try {
    return { ...emptyAddress, ...read<ShippingAddress>(JSON.parse(json), addressShape) }
  } catch {
    return { ...emptyAddress }
  }
}

export const addressBody = (form: ShippingAddress) => ({ ...receiverBody(form), is_default: form.is_default })
