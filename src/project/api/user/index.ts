/** The user's own things: account, wallet, addresses, favourites, messages, stall, warehouse and cloud goods. */
import { account } from './account'
import { addresses } from './addresses'
import { cloudGoods } from './cloudGoods'
import { discounts } from './discounts'
import { favourites } from './favourites'
import { hangTags } from './hangTags'
import { messages } from './messages'
import { ownShop } from './ownShop'
import { pictures } from './pictures'
import { wallet } from './wallet'
import { warehouse } from './warehouse'

export const user = {
  ...account,
  ...wallet,
  ...pictures,
  ...addresses,
  ...favourites,
  ...messages,
  ...ownShop,
  ...hangTags,
  ...discounts,
  ...warehouse,
  ...cloudGoods,
}
