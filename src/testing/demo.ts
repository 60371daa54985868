/** Records of the demo account that tests of several areas need. */
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { orderId } from '../../server/data/orders/order'
import { douyinOrderNo, pinduoduoOrderNo } from '../../server/data/platformOrders'
import type { Screen, Where } from './screen'

export { douyinOrderNo, orderId, pinduoduoOrderNo }

/** Limits a tap to the card of this order. */
export const nearOrder = (serial: number): Where => ({ near: new RegExp(`订单号: ${orderId(serial)}$`) })

/** The wallet's balance in yuan. */
export const balance = async (): Promise<number> =>
  Number((await $user.reloadUserWalletInfo()).accountBalance)

/** Opens the address book by the button `opener` and chooses this receiver's address, with `changes`. */
export async function pickAddress(app: Screen, opener: string, name: string, changes = {}): Promise<void> {
  const { rows } = await $api.user.loadShippingAddressList()
  await app.tap(opener)
  await app.emit('selectShippingAddressItem', {
    ...rows.find((one) => one.shipping_name === name),
    ...changes,
  })
  await app.back()
}
