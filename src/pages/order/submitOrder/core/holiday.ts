import { parseTime } from '@/common/date'
import { isSameId, type Id } from '@/project/records/common'
import type { SiteItem } from '@/project/records/site'

type HolidaySite = Pick<SiteItem, 'site_id' | 'site_name' | 'holiday_time'>

/** `holiday_time` is the first and the last day off, both included, in local time. */
function isOnHoliday({ holiday_time }: HolidaySite, now: number): boolean {
  const [first, last] = Array.isArray(holiday_time) ? holiday_time : []
  if (!first || !last) return false
  return now >= parseTime(first).setHours(0, 0, 0, 0) && now <= parseTime(last).setHours(23, 59, 59, 999)
}

/** The warning when some of the orders' sites are on holiday, else ''. `sites` are all sites of the app. */
export function holidayWarning(siteIds: Id[], sites: HolidaySite[], now: number): string {
  const resting = sites.filter(
    (site) => siteIds.some((id) => isSameId(id, site.site_id)) && isOnHoliday(site, now),
  )
  if (!resting.length) return ''
  const named = sites.length > 1
  const names = resting.map((site) => (named ? `【${site.site_name}站】` : '')).join('')
  const periods = resting
    .map((site) => `${named ? `${site.site_name}站: ` : ''}${site.holiday_time?.join(' 至 ')}\n`)
    .join('')
  return `检查到订单中${names}的档口已休假，站点已暂停发货，请谨慎下单！具体恢复发货时间以各站点实际通知为主！\n ${periods}`
}
