/*
 * Builds a Hono router for HTML pages, scripts, the app-update reply and a package download. Fixed
 * pages come in as finished strings, while the payment, agreement and placeholder pages are put
 * together for each request. The first matching route answers, so special paths are registered
 * ahead of the wildcards that cover the rest of /web and /m. Only the update path reads the
 * server's state, by calling `state()` at each request.
 */
import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { makeUpdate } from './data/update'
import type { State } from './state'
import { agreementPage } from './web/agreements'
import { boardPage } from './web/board'
import { chatPage } from './web/chat'
import { contactPage, helpPages, tutorialPage } from './web/help'
import { mapPage } from './web/map'
import { oldSitePage, sellerPages } from './web/mobileSite'
import { escaped, webPage } from './web/page'

/**
 * 24 pieces of 64 KiB are 1,572,864 bytes. With 40 ms before each piece, the download lasts about
 * one second.
 */
const PACKAGE_PIECES = 24
const PIECE_BYTES = 64 * 1024
const PIECE_PAUSE_MS = 40

/** An installation package of zeros, sent slowly so that the progress can be seen. */
function emptyPackage() {
  let sent = 0
  const body = new ReadableStream<Uint8Array>({
    // The stream calls `pull` again only after this promise is fulfilled and its queue has room,
    // so pieces don't pile up for a slow client.
    async pull(stream) {
      await new Promise((resolve) => setTimeout(resolve, PIECE_PAUSE_MS))
      stream.enqueue(new Uint8Array(PIECE_BYTES))
      if ((sent += 1) === PACKAGE_PIECES) stream.close()
    },
  })
  // `content-length` lets a client work out the progress. It must equal what the stream sends, so
  // both are derived from the same constants.
  return new Response(body, {
    headers: {
      'content-type': 'application/vnd.android.package-archive',
      'content-length': String(PACKAGE_PIECES * PIECE_BYTES),
    },
  })
}

/**
 * The path is resolved from this module, not from the working directory. The file is read anew at
 * each call, so an edit shows without a restart.
 */
const ownFile = (name: string) => readFile(new URL(`./web/${name}`, import.meta.url), 'utf8')

const downloadPage = `<div class="middle"><img src="/api/m/logo.png" width="96" height="96" alt="">
<h1>Tolvo货源</h1><p>一件起批，一件代发</p>
<a class="button" href="/api/files/packages/market.apk" download>下载安卓安装包</a>
<small>这里是测试服务器，安装包是空的。</small></div>`

/**
 * The three values come from the query, so they are escaped before they enter the markup. The
 * script gets the notify address from the button's data attribute, not from its own source text.
 * The button is disabled before the request, so a second click can't notify again.
 */
const payPage = (subject: string, amount: string, notify: string) => `<div class="middle">
<p>${escaped(subject)}</p><h1>￥${escaped(amount)}</h1>
<button class="button" id="pay" data-notify="${escaped(notify)}">确认支付</button>
<small id="told">这里是测试服务器，不会扣款。</small></div>
<script>
  document.getElementById('pay').onclick = async ({ target }) => {
    target.disabled = true
    await fetch(target.dataset.notify)
    document.getElementById('told').textContent = '支付成功，请返回应用查看余额。'
  }
</script>`

const placeholderPage = (path: string) =>
  webPage(
    '网页版',
    `<h1>网页版</h1><p>这个地址属于网页版，测试服务器上没有它的内容。</p><small>${escaped(path)}</small>`,
  )

/** The pages of the web site, the scripts that web pages load, and the app-update service. */
export function web(state: () => State) {
  const router = new Hono()

  // A help page with the key `x` also answers to `x_ios` or another suffix of word characters.
  // These routes must precede the general agreement route, which would take the same addresses.
  for (const [name, page] of Object.entries(helpPages))
    router.get(`/web/pageAgreement/:name{${name}(?:_\\w+)?}`, (context) => context.html(page))
  // An unknown name ends here with "not found"; it doesn't go on to the placeholder page.
  router.get('/web/pageAgreement/:name', (context) => {
    const page = agreementPage(context.req.param('name'))
    return page ? context.html(page) : context.notFound()
  })
  for (const path of ['/web/ai', '/web/ai/'])
    router.get(path, async (context) => context.html(webPage('AI制图', await ownFile('ai.html'))))
  router.get('/web/app', (context) => context.html(webPage('APP下载', downloadPage)))
  router.get('/web/pay', ({ req, html }) => {
    const { subject = '', total_amount = '', notify_url = '' } = req.query()
    return html(webPage('支付', payPage(subject, total_amount, notify_url)))
  })
  router.get('/m/old/', (context) => context.html(oldSitePage))
  router.get('/m/old/board', (context) => context.html(boardPage))
  router.get('/m/old/map', (context) => context.html(mapPage))
  router.get('/m/contact/index.html', (context) => context.html(contactPage))
  for (const { path, page } of sellerPages) router.get(`/m/seller/${path}`, (context) => context.html(page))
  for (const path of ['/chat/chatH5/workStation', '/web/chat/h5/dialogues'])
    router.get(path, (context) => context.html(chatPage))
  router.get('/docs/tutorial', (context) => context.html(tutorialPage))
  for (const site of ['/web', '/web/*', '/m', '/m/*'])
    router.get(site, (context) => context.html(placeholderPage(context.req.path)))

  // The pattern admits two file names only, so the address can't make `ownFile` read another file.
  // If reading fails, an empty script is sent with status 200.
  router.get('/sdk/:name{(?:captcha|bridge)\\.js}', async (context) => {
    const script = await ownFile(context.req.param('name')).catch(() => '')
    return context.body(script, 200, { 'content-type': 'text/javascript; charset=utf-8' })
  })

  router.get('/update/da-upver/:app', (context) => {
    const { origin } = new URL(context.req.url)
    // Works on the JSON text: a string value that starts with "/api/" gets the request's origin in
    // front, so the app receives a full address.
    const update = JSON.stringify(state().part(makeUpdate)).replaceAll('"/api/', `"${origin}/api/`)
    return context.body(update, 200, { 'content-type': 'application/json; charset=utf-8' })
  })
  router.get('/files/packages/:name', emptyPackage)

  return router
}
