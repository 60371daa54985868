import type { Query, QueryValue } from './types'

// Half of a surrogate pair (a name cut through an emoji) can't be escaped.
const escape = (value: string) => encodeURIComponent(value.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'))

function unescape(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** "a=1&b=2". Values that are missing are left out. */
export function buildQuery(record: Record<string, QueryValue>): string {
  return Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${escape(key)}=${escape(String(value))}`)
    .join('&')
}

/** In it "+" stays "+", and a value that can't be unescaped is taken as it is. */
export function parseQuery(text: string): Query {
  return Object.fromEntries(
    text
      .split('&')
      .filter(Boolean)
      .map((pair) => {
        const at = pair.indexOf('=')
        return at < 0 ? [unescape(pair), ''] : [unescape(pair.slice(0, at)), unescape(pair.slice(at + 1))]
      }),
  )
}

/** "/pages/x/y?a=1" → "pages/x/y" and "a=1". */
export function splitAddress(address: string): { route: string; query: string } {
  const [, route = '', query = ''] = /^\/?([^?]*)\??(.*)$/s.exec(address) ?? []
  return { route, query }
}

export const joinAddress = (route: string, query: string) => `/${route}${query && `?${query}`}`
