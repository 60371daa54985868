/**
 * Addresses of the platform's web pages. Many contain the login token, which those pages need. So pass them only to a web
 * view, never to a route's query, the phone's store or a log.
 */
import { config } from '@/common/config'
import { stored } from '@/common/stored'
import { $user } from '@/project/user'
import { settings } from '@/settings'

type WebQuery = Record<string, string | number | undefined>

/** Leaves out keys whose value is undefined. */
function withQuery(address: string, query: WebQuery): string {
  const pairs = Object.entries(query).flatMap(([key, value]) =>
    value === undefined ? [] : `${key}=${encodeURIComponent(value)}`,
  )
  return `${address}?${pairs.join('&')}`
}

/** The site code of an app that was built for a single site; "" in the common app. */
export const appSite = (): string => stored<string>(config.appSiteProjectKey, 'text')

/** A page of the mobile site's older web app, with the user's login. */
export const oldSitePage = (route: string, query: WebQuery = {}): string =>
  withQuery(config.getMobileWeb(`/old/#/pages/${route}`), {
    isWebView: 'true',
    token: $user.getToken(),
    ...query,
  })

export function sellerHomePage(): string {
  const site = encodeURIComponent(appSite())
  const base = site ? `https://${site}.${new URL(settings.mobileWebUrl).hostname}` : settings.mobileWebUrl
  return withQuery(`${base}/seller/home/`, { token: $user.getToken() })
}

export const customerServicePage = (): string =>
  withQuery(`${settings.chatUrl}/chatH5/workStation`, {
    token: `userToken_${$user.getToken()}`,
    t: Date.now(),
    site: appSite() || undefined,
  })

export const dialoguePage = (id: string, siteCode: string): string =>
  withQuery(`${settings.webUrl}/chat/h5/dialogues`, { id, token: $user.getToken(), code: siteCode })

export const aiPage = (): string => withQuery(`${settings.aiUrl}/#/`, { mrv_token: $user.getToken() })

export const contactPage = (): string =>
  withQuery(config.getMobileWeb('/contact/index.html'), { time: Date.now() })
