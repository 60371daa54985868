import { shopRank, type ShopItem } from '@/project/records/shop'

/** Cards show a stall's rank up to this one. */
const LAST_SHOWN_RANK = 100

/** What recommends a stall: its rank if it is good, else its calendar years on the site, else its number of goods. */
export function shopRemark(shop: ShopItem, thisYear: number): { text: string; isRank: boolean } {
  const rank = shopRank(shop)
  if (rank && rank <= LAST_SHOWN_RANK) return { text: `当季档口排名第 ${rank} 名`, isRank: true }
  const years = thisYear - (parseInt(shop.create_time ?? '') || thisYear)
  const count = (shop.main_cate ?? []).reduce((sum, { num }) => sum + (Number(num) || 0), 0)
  return { text: years > 0 ? `入驻 ${years} 年档口` : `${count} 件商品`, isRank: false }
}
