import { optional, read } from '@/common/shape'
import { orderShopShape, type OrderShop } from '@/project/records/platformShop'
import { $user } from '@/project/user'

/** The shop that the list of shops has stored for its settings pages. */
export const storedShop = (): OrderShop | undefined =>
  read<OrderShop | undefined>($user.getPlatformShopContent(), optional(orderShopShape))
