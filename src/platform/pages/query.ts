import type { Query, QueryValue } from './types'

// Half of a surrogate pair can't be escaped. It remains when a name is cut in the middle of an emoji.
const escape = (value: string) => encodeURIComponent(value.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'))

function unescape(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Returns "a=1&b=2", without the values that are null or undefined. */
export function buildQuery(record: Record<string, QueryValue>): string {
  return Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${escape(key)}=${escape(String(value))}`)
    .join('&')
}

/** "+" doesn't mean a space here, and a value that can't be unescaped is returned as it is. */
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
