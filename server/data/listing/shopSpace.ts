import { platformCode } from '../../../src/project/records/platforms'
import { refuse } from '../../reply'
import { type OutsideShop, outsideShop, shopStatus } from '../outsideShops'
import type { Owner } from '../owner'

/** Finds a shop by `id`. Refuses one in which no goods can be listed. */
export function activeShop(owner: Owner, id: number): OutsideShop {
  const shop = outsideShop(owner, id)
  if (shop.status === shopStatus.active) return shop
  return refuse(shop.status_msg.includes('过期') ? 'access_token不存在' : shop.status_msg)
}

/** The pictures and videos that were copied to the shop's platform. Products may only contain these. */
class ShopSpace {
  private readonly ids = new Map<string, number>()
  private readonly folders = new Map<string, number>()

  add(shop: OutsideShop, name: string) {
    const id = 500_001 + this.ids.size
    // JD returns only a path on its image server.
    const root = shop.pt_id === platformCode.jd ? 'jfs' : 'https://media.example.com'
    const url = `${root}/${shop.shop_id}/${id}/${encodeURIComponent(name)}`
    this.ids.set(url, id)
    return { id, url }
  }

  /** Finds or creates a folder. */
  folder(name: string) {
    const id = this.folders.get(name) ?? 7001 + this.folders.size
    this.folders.set(name, id)
    return { id, name }
  }

  hasFolder = (id: number) => [...this.folders.values()].includes(id)

  idOf = (url: unknown) => this.ids.get(String(url))
}

const makeSpace = () => new ShopSpace()

export const spaceOf = ({ state, user }: Owner, shop: OutsideShop) =>
  state.part(makeSpace, `${user.id} ${shop.id}`)
