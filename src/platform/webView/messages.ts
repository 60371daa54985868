/** Messages between the app and a web page that it shows. The page sends and receives them by the bridge script. */
export type FromPage =
  { kind: 'ready' } | { kind: 'title'; value: string } | { kind: 'message'; value: unknown }
export type ToPage = { kind: 'hello' } | { kind: 'call'; name: string; value: string }

export const readMessage = (data: unknown): FromPage | undefined => {
  const message = (data as { webView?: FromPage } | null | undefined)?.webView
  return typeof message === 'object' && message ? message : undefined
}

/** Returns the complete address, or '' if it isn't an http or https one. */
export const webAddress = (src: string): string => {
  try {
    const { protocol, href } = new URL(src, location.href)
    return src && /^https?:$/.test(protocol) ? href : ''
  } catch {
    return ''
  }
}

export const originOf = (address: string): string => {
  try {
    return new URL(address).origin
  } catch {
    return ''
  }
}
