import { refuse } from '../../reply'
import { type OutsideShop, outsideShop } from '../outsideShops'
import type { Owner } from '../owner'

/** A shop by its record's `id`, if its platform still lets the market in. */
export function openShop(owner: Owner, id: number): OutsideShop {
  const shop = outsideShop(owner, id)
  if (shop.status === 1) return shop
  return refuse(shop.status_msg.includes('过期') ? 'access_token不存在' : shop.status_msg)
}

/** The pictures and videos that were moved into a shop. A product may show no others. */
class ShopSpace {
  private readonly ids = new Map<string, number>()

  add(shop: OutsideShop, name: string) {
    const id = 500_001 + this.ids.size
    const url = `https://media.example.com/${shop.shop_id}/${id}/${encodeURIComponent(name)}`
    this.ids.set(url, id)
    return { id, url }
  }

  idOf = (url: unknown) => this.ids.get(String(url))
}

const makeSpace = () => new ShopSpace()

export const spaceOf = ({ state, user }: Owner, shop: OutsideShop) =>
  state.part(makeSpace, `${user.id} ${shop.id}`)
