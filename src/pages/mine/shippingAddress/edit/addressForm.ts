import { read } from '@/common/shape'
import { emptyReceiver, receiverBody } from '@/components/address/receiver'
import { isSameId } from '@/project/records/common'
import { addressShape, type ShippingAddress } from '@/project/records/user'

/** A temporary address is returned to the page that opened the editor, and saved only if the user wants that. */
export const editorType = { add: 0, change: 1, temporary: 3 } as const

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
    isSameId(saved.district_id, body.district_id) &&
    (['shipping_name', 'mobile', 'address'] as const).every((name) => saved[name] === body[name])
  )
}

export const addressBody = (form: ShippingAddress) => ({ ...receiverBody(form), is_default: form.is_default })
