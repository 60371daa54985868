/**
 * False on phones and on pages loaded by https, where nothing may be loaded by http. Addresses of banners and of pictures
 * from other shops often still begin with "http:", so they are loaded by https, which nearly every server offers.
 */
const allowsHttp = (globalThis.location?.protocol ?? 'http:') === 'http:'

/** For requests by the app's own code. */
export const byHttps = (url: string): string => (allowsHttp ? url : url.replace(/^http:/i, 'https:'))

/** For what the browser loads by itself: pictures, videos and frames, including those in HTML from the server. */
export function loadByHttps(): void {
  if (allowsHttp) return
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = 'upgrade-insecure-requests'
  document.head.append(policy)
}
