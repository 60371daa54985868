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

/** Whether the address has the same server as `baseAddress` and a path below it. */
export function isUnder(url: URL, baseAddress: string): boolean {
  const base = parseUrl(baseAddress)
  if (!base || base.origin !== url.origin) return false
  const path = base.pathname.replace(/\/$/, '')
  return url.pathname === path || url.pathname.startsWith(`${path}/`)
}

/** The service for Douyin materials counts as part of the main domain, even if its server is another one. */
export const isOnMainDomain = (url: URL): boolean =>
  isHostOf(url, settings.mainDomain) || isUnder(url, settings.douyinMaterialUrl)

const bases = [settings.apiUrl, settings.imageApiUrl, settings.cloudGoodsUrl, settings.projectInfoUrl]

/** Only requests to these servers carry the login token. */
export const isPlatformServer = (url: URL): boolean =>
  isOnMainDomain(url) || isHostOf(url, settings.cloudGoodsDomain) || bases.some((base) => isUnder(url, base))

const webPages = [settings.webUrl, settings.mobileWebUrl, settings.chatUrl, settings.aiUrl]

/** A web page of the platform itself. Links in banners and articles may lead elsewhere. */
export const isOwnWebPage = (url: URL): boolean =>
  isPlatformServer(url) || webPages.some((base) => isUnder(url, base))
