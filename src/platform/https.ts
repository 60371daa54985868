/**
 * A phone loads nothing by http, and neither does a page that came by https. Addresses of banners and of pictures from
 * other shops are often old ones: the same is asked for by https, which nearly every server offers.
 */
const isPlain = (globalThis.location?.protocol ?? 'http:') === 'http:'

/** For what the app loads by its own calls. */
export const byHttps = (url: string): string => (isPlain ? url : url.replace(/^http:/i, 'https:'))

/** For what the web view loads by itself: pictures, videos and frames, those in server HTML included. */
export function loadByHttps(): void {
  if (isPlain) return
  const rule = document.createElement('meta')
  rule.httpEquiv = 'Content-Security-Policy'
  rule.content = 'upgrade-insecure-requests'
  document.head.append(rule)
}
