import { PAGE_SIZE } from '@/components/zrview-ui/libs/paging'
import { $api } from '@/project/api'
import { $user } from '@/project/user'

/** The market that the server takes when none is named: at the very first start none is known. */
const FIRST_MARKET = 'www'

type Goods = ReturnType<typeof $api.base.loadSiteRecommendGoods>

interface FirstGoods {
  site: string
  goods: Goods
  time: number
  /** Nothing is known on this phone yet: these goods come long before the rest of the home. */
  isFirstStart: boolean
}

/** Goods asked for longer ago are asked for again. */
const FRESH_MS = 10_000
let early: FirstGoods | undefined

/** Asks for the first goods that the home tab will show, while that is still being loaded and drawn. */
export function askFirstGoods(): void {
  const known = $user.currentSite()
  const site = known?.site_code ?? FIRST_MARKET
  const goods = $api.base.loadSiteRecommendGoods({ page: 1, limit: PAGE_SIZE }, site)
  // Whoever takes them hears of a failure.
  goods.catch(() => {})
  early = { site, goods, time: Date.now(), isFirstStart: !known }
}

/** The goods asked for in advance, once and only for their own market. */
export function takeFirstGoods(site: string): FirstGoods | undefined {
  const taken = early
  early = undefined
  return taken?.site === site && Date.now() - taken.time < FRESH_MS ? taken : undefined
}
