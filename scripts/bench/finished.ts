import type { SeenRequest } from '../../server/control'

/** The reference for a page: the same requests, followed by the page's final HTML, without any scripts. */
export interface Finished {
  requests: SeenRequest[]
  html: string
}

/** Executed in the browser. */
export async function showFinished({ requests, html }: Finished, box: Element): Promise<void> {
  const send = async ({ method, path, headers, query, body }: SeenRequest): Promise<unknown> => {
    const { token = '', site = '' } = headers
    const reply = await fetch(`/api${path}?${new URLSearchParams(query).toString()}`, {
      method,
      headers: { token, site, 'content-type': 'application/json' },
      body: method === 'GET' ? undefined : JSON.stringify(body),
    })
    return reply.json()
  }
  await Promise.all(requests.map(send))
  box.innerHTML = html
}

/** A complete HTML document with the styles. The body is added when the replies have arrived. */
export function toDocument({ requests, html }: Finished): string {
  const [head, body] = html
    .replace(/<script.*?<\/script>|<link rel="modulepreload".*?>/gs, '')
    .split(/<body.*?>/s) as [string, string]
  const finished = JSON.stringify({ requests, html: body }).replaceAll('<', '\\u003c')
  const script = `globalThis.__name = (named) => named;(${showFinished.toString()})(${finished}, document.body)`
  return `<!doctype html>${head}<body><script>${script}</script></body></html>`
}
