/** The demo account's records, as the tests of several areas name them. */
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { orderId } from '../../server/data/orders/order'
import type { Screen, Where } from './screen'

export { orderId }

/** Within the card of this order. */
export const nearOrder = (serial: number): Where => ({ near: new RegExp(`订单号: ${orderId(serial)}$`) })

/** The number of one of the Douyin shop's orders. */
export const douyinOrderNo = (serial: number): string => `69041${String(serial).padStart(14, '0')}`

/** In yuan. */
export const balance = async (): Promise<number> =>
  Number((await $user.reloadUserWalletInfo()).accountBalance)

/** Opens the address book by the button `opener`, and answers in its place with this receiver's address. */
export async function pickAddress(app: Screen, opener: string, name: string, changes = {}): Promise<void> {
  const { list } = (await $api.user.loadShippingAddressList()).data
  await app.tap(opener)
  await app.emit('selectShippingAddressItem', {
    ...list.find((one) => one.shipping_name === name),
    ...changes,
  })
  await app.back()
}
