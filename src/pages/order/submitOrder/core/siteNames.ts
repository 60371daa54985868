import { stationName } from '@/project/records/site'
import { $user } from '@/project/user'
import type { OrderSite } from './submission'

/** With a single market in the app, nothing needs to name it. */
export const hasSeveralSites = (): boolean => ($user.getSites()?.length ?? 0) > 1

/** Stands before a message about one order. */
export const siteMark = ({ site_name }: OrderSite): string => (hasSeveralSites() ? `\`${site_name}\`` : '')

/** Stands before a platform order's number. */
export const sitePrefix = ({ site_name }: OrderSite): string =>
  hasSeveralSites() ? `【${stationName(site_name)}】` : ''
