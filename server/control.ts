import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { Hono, type Context, type MiddlewareHandler } from 'hono'
import { makeAccounts } from './data/accounts'
import { makeCaptchas, visitorOf } from './data/captcha'
import { makeUpdate, type Update } from './data/update'
import type { Reply } from './reply'
import { readParams, sendReply, type Params } from './router'
import { State } from './state'

export interface SeenRequest {
  method: string
  /** Without the server's own prefix: "/platform/v1/getGoodsList". */
  path: string
  headers: Record<string, string>
  query: Record<string, string>
  /** JSON body or form fields; a file stands as {name, type, size}. */
  body: Params
}

type Wait = { kind: 'delay'; ms: number } | { kind: 'hold'; until: Promise<void> }
type Outcome = { kind: 'refuse'; reply: Partial<Reply> } | { kind: 'fail' } | { kind: 'lose' } | Wait
type Next = Outcome & { path: string; times: number }

const KEPT_REQUESTS = 1000

const isWait = (outcome: Outcome): outcome is Wait => outcome.kind === 'delay' || outcome.kind === 'hold'

/** A page of another site may send requests here, but a browser tells where they come from. */
const ownOriginOnly: MiddlewareHandler = async (context, next) => {
  const origin = context.req.header('origin')
  const site = context.req.header('sec-fetch-site')
  const isForeign =
    (origin && origin !== new URL(context.req.url).origin) || site === 'cross-site' || site === 'same-site'
  return isForeign ? context.text('403', 403) : next()
}

const seenFile = (value: unknown) =>
  value instanceof File ? { name: value.name, type: value.type, size: value.size } : value

/** A reply that breaks off: the caller sees a connection that failed. */
function brokenReply({ outgoing }: Partial<HttpBindings> = {}) {
  if (outgoing) {
    // After a first byte: a browser would send a request again that got none.
    outgoing.writeHead(200, { 'access-control-allow-origin': '*' }).write(' ', () => outgoing.destroy())
    return RESPONSE_ALREADY_SENT.clone()
  }
  const body = new ReadableStream<Uint8Array>({
    start: (stream) => stream.enqueue(new Uint8Array([0x20])),
    pull: (stream) => stream.error(new TypeError('connection broken off on request of a test')),
  })
  return new Response(body)
}

/** What a test can do to a server: decide the fate of the next calls, read what came, start afresh. */
export class Control {
  state = new State()
  /** How many calls are delayed or held right now. */
  waiting = 0
  /** Changes what every granted call answers, `data` and what stands beside it: to try what the app makes of it. */
  distort?: (content: object, path: string) => object
  private isWatching = true
  private next: Next[] = []
  private seen: SeenRequest[] = []

  /** The next `times` calls whose path ends with `path` are refused; `status` 3 is an expired login. */
  refuse(path: string, reply: Partial<Reply>, times = 1) {
    this.next.push({ kind: 'refuse', path, reply, times })
  }

  /** The next `times` calls succeed with this `data`, whatever the server would have said. */
  reply(path: string, data: unknown, times = 1) {
    this.refuse(path, { status: 1, msg: '操作成功', data }, times)
  }

  /** The connection of the next `times` calls breaks. */
  fail(path: string, times = 1) {
    this.next.push({ kind: 'fail', path, times })
  }

  /** The server does what the next `times` calls ask, but its reply is lost on the way. */
  lose(path: string, times = 1) {
    this.next.push({ kind: 'lose', path, times })
  }

  delay(path: string, ms: number, times = 1) {
    this.next.push({ kind: 'delay', path, ms, times })
  }

  /** The next `times` calls wait until the function that is given back is called. */
  hold(path: string, times = 1): () => void {
    let release = () => {}
    const until = new Promise<void>((resolve) => (release = resolve))
    this.next.push({ kind: 'hold', path, until, times })
    return release
  }

  /** For a test's own set-up: calls made meanwhile are neither noted nor refused. */
  async unwatched<T>(work: () => Promise<T>): Promise<T> {
    this.isWatching = false
    try {
      return await work()
    } finally {
      this.isWatching = true
    }
  }

  /** The token of a new login of this demo account. */
  logIn(mobile = '13800138000'): string {
    const accounts = this.state.part(makeAccounts)
    const user = accounts.byMobile(mobile)
    if (!user) throw new Error(`No account has the number ${mobile}.`)
    return accounts.login(user)
  }

  /** Every login ends; the next call that needs one learns it. */
  expireLogins() {
    this.state.part(makeAccounts).tokens.clear()
  }

  /** The app-update service offers this from now on. */
  offerUpdate(update: Partial<Update>) {
    Object.assign(this.state.part(makeUpdate), update)
  }

  requests(path = '') {
    return this.seen.filter((request) => request.path.endsWith(path))
  }

  reset() {
    this.state = new State()
    this.next = []
    this.seen = []
    this.distort = undefined
  }

  private take(path: string, waits: boolean) {
    const found = this.next.find(
      (entry) => entry.times > 0 && isWait(entry) === waits && path.endsWith(entry.path),
    )
    if (found) found.times -= 1
    return found
  }

  /** Stands in front of everything that the app calls. */
  readonly watch: MiddlewareHandler = async (context, next) => {
    const { req } = context
    if (req.method === 'OPTIONS' || !this.isWatching) return next()
    this.seen.push(await this.see(context))
    if (this.seen.length > KEPT_REQUESTS) this.seen.shift()

    // A call's fate is settled when it comes, so that a later one cannot take it while it waits.
    const wait = this.take(req.path, true)
    const outcome = this.take(req.path, false)
    if (wait && isWait(wait)) {
      this.waiting += 1
      await (wait.kind === 'hold' ? wait.until : new Promise((resolve) => setTimeout(resolve, wait.ms)))
      this.waiting -= 1
    }
    if (outcome?.kind === 'lose') await next()
    if (outcome?.kind === 'lose' || outcome?.kind === 'fail') {
      // A reply that stands would lend its headers to this one, which is to be left alone.
      context.res = undefined
      context.res = brokenReply(context.env)
      return
    }
    if (outcome?.kind === 'refuse')
      return sendReply(context, { status: 0, msg: '测试拒绝', ...outcome.reply })
    await next()
    if (this.distort && context.res.headers.get('content-type')?.includes('json')) {
      const { status, msg, error_code, error_data, ...content } = (await context.res.json()) as Reply
      const changed = status === 1 ? this.distort(content, req.path) : content
      context.res = context.json({ status, msg, error_code, error_data, ...changed })
    }
  }

  private async see(context: Context): Promise<SeenRequest> {
    const { req } = context
    const body = req.method === 'GET' ? {} : await readParams(context).catch(() => ({}))
    return {
      method: req.method,
      path: req.path,
      headers: req.header(),
      query: req.query(),
      body: Object.fromEntries(Object.entries(body).map(([name, value]) => [name, seenFile(value)])),
    }
  }

  /** The same controls over HTTP, for journeys in a browser. */
  routes() {
    const router = new Hono().use(ownOriginOnly)
    // {path, kind: "refuse", reply: {status, msg, error_code}}, {path, kind: "fail" or "lose"} or {path, kind: "delay", ms}
    router.post('/next', async (context) => {
      const { times = 1, ...entry } = await context.req.json<Next>()
      this.next.push({ ...entry, times } as Next)
      return context.json({ status: 1 })
    })
    router.get('/requests', (context) => context.json(this.requests(context.req.query('path'))))
    // What the captcha picture shows that this browser saw last.
    router.get('/captcha', (context) =>
      context.text(this.state.part(makeCaptchas).textFor(visitorOf(context.req.header('cookie') ?? ''))),
    )
    router.post('/update', async (context) => {
      this.offerUpdate(await context.req.json<Partial<Update>>())
      return context.json({ status: 1 })
    })
    router.post('/expire', (context) => {
      this.expireLogins()
      return context.json({ status: 1 })
    })
    router.post('/reset', (context) => {
      this.reset()
      return context.json({ status: 1 })
    })
    return router
  }
}
