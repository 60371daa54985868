import { asLink, type Link } from '@/platform'
import { router, type PageEntry } from '@/project/router'

/** Where the link of an advert or a notice leads. */
export type HomeLink =
  | { to: 'web'; url: string }
  | { to: 'site'; code: string }
  /** A page, with the query of the link. */
  | { to: 'page'; entry: PageEntry; query: Link }
  | { to: 'nowhere' }

const SITE = 'site='

/** Reads links such as "https://…", "site=hz" and "goodsDetails?id=10001". */
export function readLink(link: string): HomeLink {
  if (link.startsWith('http')) return { to: 'web', url: link }
  if (link.startsWith(SITE)) return { to: 'site', code: link.slice(SITE.length) }
  const [, name, query = ''] = /^([^?]*)\??(.*)$/s.exec(link)!
  const entry = Object.values(router).find(({ href }) => href && href === name)
  return entry ? { to: 'page', entry, query: asLink(query) } : { to: 'nowhere' }
}
