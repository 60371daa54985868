import { stationName } from '@/project/records/site'
import { $user } from '@/project/user'
import type { OrderSite } from './submission'

/** Texts name the site of an order only when the app has several. */
export const hasSeveralSites = (): boolean => ($user.getSites()?.length ?? 0) > 1

/** The site as the beginning of a message about an order: "`广州`". */
export const siteMark = ({ site_name }: OrderSite): string => (hasSeveralSites() ? `\`${site_name}\`` : '')

/** The site in front of a platform order's number: "【广州站】". */
export const sitePrefix = ({ site_name }: OrderSite): string =>
  hasSeveralSites() ? `【${stationName(site_name)}】` : ''
