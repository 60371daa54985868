import { refuse } from '../../reply'
import { counter, type Owner } from '../owner'
import { allSites } from '../sites'

/** The user and the site whose warehouse is used. A `MemberCall` is one. */
export interface AtSite extends Owner {
  site: string
}

/** The rows of the site. Refuses if the site has no warehouse. */
export function atSite<Row extends { site: string }>({ site }: AtSite, rows: Row[]) {
  const isOpen = allSites().some((one) => one.site_code === site && one.site_config.is_user_goods)
  return isOpen ? rows.filter((row) => row.site === site) : refuse('该站点未开通云仓')
}

/** For all new records of the warehouse. The demo data has lower ids. */
export const nextId = counter(900_100)
