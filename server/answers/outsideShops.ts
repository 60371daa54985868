import { shopPermission } from '../../src/project/records/platformShop'
import { listingShopsOf, outsideShopRecord, shopsOf } from '../data/outsideShops'
import { settingsRecord } from '../data/shopSettings'
import { orderCountsOf } from '../data/platformOrders'
import { ok } from '../reply'
import type { Group } from '../router'

export const outsideShops: Group = ({ member }) => {
  member('GET', 'pt/shop/getList', (call) => {
    const found = (call.number('sq_type') === shopPermission.listing ? listingShopsOf : shopsOf)(call).filter(
      ({ pt_id, shop_type }) =>
        pt_id === call.number('pt_id') && [0, shop_type].includes(call.number('shop_type')),
    )
    const counts = call.number('is_order_num') ? (id: number) => orderCountsOf(call, id) : () => ({})
    return {
      ...ok(
        found.map((shop) => ({
          ...outsideShopRecord(shop),
          ...settingsRecord(call, shop),
          ...counts(shop.id),
        })),
      ),
      count: found.length,
    }
  })
}
