import { settings } from '@/settings'

export function parseUrl(address: string): URL | undefined {
  try {
    return new URL(address)
  } catch {
    return undefined
  }
}

const isHostOf = (url: URL, domain: string): boolean =>
  domain !== '' && (url.hostname === domain || url.hostname.endsWith(`.${domain}`))

/** Same server, and the path lies under the base's. */
export function isUnder(url: URL, baseAddress: string): boolean {
  const base = parseUrl(baseAddress)
  if (!base || base.origin !== url.origin) return false
  const path = base.pathname.replace(/\/$/, '')
  return url.pathname === path || url.pathname.startsWith(`${path}/`)
}

/** The material service belongs to the main domain wherever it is deployed. */
export const isOnMainDomain = (url: URL): boolean =>
  isHostOf(url, settings.mainDomain) || isUnder(url, settings.douyinMaterialUrl)

const bases = [settings.apiUrl, settings.imageApiUrl, settings.cloudGoodsUrl, settings.projectInfoUrl]

/** Only these servers may see the login token. */
export const isPlatform = (url: URL): boolean =>
  isOnMainDomain(url) || isHostOf(url, settings.cloudGoodsDomain) || bases.some((base) => isUnder(url, base))

const webPages = [settings.webUrl, settings.mobileWebUrl, settings.chatUrl, settings.aiUrl]

/** A web page of this deployment, not one that a link in its data leads to. */
export const isOwnWebPage = (url: URL): boolean =>
  isPlatform(url) || webPages.some((base) => isUnder(url, base))
