import { outsideShopRecord, shopsOf } from '../data/outsideShops'
import { ok } from '../reply'
import type { Group } from '../router'

export const outsideShops: Group = ({ member }) => {
  member('GET', 'pt/shop/getList', (call) => {
    const found = shopsOf(call).filter(
      ({ pt_id, shop_type }) =>
        pt_id === call.number('pt_id') && [0, shop_type].includes(call.number('shop_type')),
    )
    return { ...ok(found.map(outsideShopRecord)), count: found.length }
  })
}
