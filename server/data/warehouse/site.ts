import { refuse } from '../../reply'
import { counter, type Owner } from '../owner'
import { allSites } from '../sites'

/** Whose warehouse is meant, and on which site. The call of a logged-in user is one. */
export interface AtSite extends Owner {
  site: string
}

/** The rows of that site. One without a warehouse refuses. */
export function atSite<Row extends { site: string }>({ site }: AtSite, rows: Row[]) {
  const isOpen = allSites().some((one) => one.site_code === site && one.site_config.is_user_goods)
  return isOpen ? rows.filter((row) => row.site === site) : refuse('该站点未开通云仓')
}

/** For anything new in the warehouse; above all ids of the demo data. */
export const nextId = counter(900_100)
