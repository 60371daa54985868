/** What belongs to the user: account, wallet, addresses, favourites, messages, stall, warehouse and cloud goods. */
import { account } from './account'
import { addresses } from './addresses'
import { cloudGoods } from './cloudGoods'
import { discounts } from './discounts'
import { favourites } from './favourites'
import { hangTags } from './hangTags'
import { messages } from './messages'
import { ownShop } from './ownShop'
import { pictures } from './pictures'
import { suppliers } from './suppliers'
import { wallet } from './wallet'
import { warehouseFunds } from './warehouseFunds'
import { warehouseGoods } from './warehouseGoods'
import { warehouseStock } from './warehouseStock'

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
  ...suppliers,
  ...warehouseGoods,
  ...warehouseFunds,
  ...warehouseStock,
  ...cloudGoods,
}
