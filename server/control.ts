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
  /** Without "/api": "/platform/v1/getGoodsList". */
  path: string
  headers: Record<string, string>
  query: Record<string, string>
  /** JSON body or form fields. Of a file only {name, type, size}. */
  body: Params
}

type Wait = { kind: 'delay'; ms: number } | { kind: 'hold'; until: Promise<void> }
/** What a test has planned for a request: another reply than the normal one, or a later one. */
type Outcome = { kind: 'refuse'; reply: Partial<Reply> } | { kind: 'fail' } | { kind: 'lose' } | Wait
type PlannedOutcome = Outcome & { path: string; times: number }

const KEPT_REQUESTS = 1000

const isWait = (outcome: Outcome): outcome is Wait => outcome.kind === 'delay' || outcome.kind === 'hold'

/** Refuses requests that a page of another site sends from the user's browser. */
const ownOriginOnly: MiddlewareHandler = async (context, next) => {
  const origin = context.req.header('origin')
  const site = context.req.header('sec-fetch-site')
  const isForeign =
    (origin && origin !== new URL(context.req.url).origin) || site === 'cross-site' || site === 'same-site'
  return isForeign ? context.text('403', 403) : next()
}

const describeFile = (value: unknown) =>
  value instanceof File ? { name: value.name, type: value.type, size: value.size } : value

/** A reply whose connection breaks. */
function brokenReply({ outgoing }: Partial<HttpBindings> = {}) {
  if (outgoing) {
    // Break after the first byte: a browser repeats a request that got no byte at all.
    outgoing.writeHead(200, { 'access-control-allow-origin': '*' }).write(' ', () => outgoing.destroy())
    return RESPONSE_ALREADY_SENT.clone()
  }
  const body = new ReadableStream<Uint8Array>({
    start: (stream) => stream.enqueue(new Uint8Array([0x20])),
    pull: (stream) => stream.error(new TypeError('connection broken off on request of a test')),
  })
  return new Response(body)
}

/** A test's controls of the server: plan the outcome of the next requests, read those received, reset the state. */
export class Control {
  state = new State()
  /** How many requests are delayed or held right now. */
  waiting = 0
  /** Changes the content of every successful reply: `data` and the fields beside it, such as `count`. */
  distort?: (content: object, path: string) => object
  private isWatching = true
  private planned: PlannedOutcome[] = []
  private seen: SeenRequest[] = []

  /** Refuses the next `times` requests whose path ends with `path`. `status` 3 is an expired login. */
  refuse(path: string, reply: Partial<Reply>, times = 1) {
    this.planned.push({ kind: 'refuse', path, reply, times })
  }

  /** Replies to the next `times` requests with success and this `data`. */
  reply(path: string, data: unknown, times = 1) {
    this.refuse(path, { status: 1, msg: '操作成功', data }, times)
  }

  /** Breaks the connection of the next `times` requests. The server does nothing. */
  fail(path: string, times = 1) {
    this.planned.push({ kind: 'fail', path, times })
  }

  /** Carries out the next `times` requests, but breaks the connection in place of a reply. */
  lose(path: string, times = 1) {
    this.planned.push({ kind: 'lose', path, times })
  }

  delay(path: string, ms: number, times = 1) {
    this.planned.push({ kind: 'delay', path, ms, times })
  }

  /** The next `times` requests wait until the returned function is called. */
  hold(path: string, times = 1): () => void {
    let release = () => {}
    const until = new Promise<void>((resolve) => (release = resolve))
    this.planned.push({ kind: 'hold', path, until, times })
    return release
  }

  /** For the setup of a test: `work`'s requests are not recorded and get their normal replies. */
  async unwatched<T>(work: () => Promise<T>): Promise<T> {
    this.isWatching = false
    try {
      return await work()
    } finally {
      this.isWatching = true
    }
  }

  /** Logs in a demo account and returns the token. */
  logIn(mobile = '13800138000'): string {
    const accounts = this.state.part(makeAccounts)
    const user = accounts.byMobile(mobile)
    if (!user) throw new Error(`No account has the number ${mobile}.`)
    return accounts.login(user)
  }

  /** Ends every login. The next request that needs one gets `status` 3. */
  expireLogins() {
    this.state.part(makeAccounts).tokens.clear()
  }

  /** What the app-update service replies from now on. */
  offerUpdate(update: Partial<Update>) {
    Object.assign(this.state.part(makeUpdate), update)
  }

  requests(path = '') {
    return this.seen.filter((request) => request.path.endsWith(path))
  }

  reset() {
    this.state = new State()
    this.planned = []
    this.seen = []
    this.distort = undefined
  }

  /** Takes the first planned outcome for this path: a delay if `waits`, else one that replaces the reply. */
  private takePlanned(path: string, waits: boolean) {
    const found = this.planned.find(
      (entry) => entry.times > 0 && isWait(entry) === waits && path.endsWith(entry.path),
    )
    if (found) found.times -= 1
    return found
  }

  /** Runs before every request of the app. */
  readonly watch: MiddlewareHandler = async (context, next) => {
    const { req } = context
    if (req.method === 'OPTIONS' || !this.isWatching) return next()
    this.seen.push(await this.describe(context))
    if (this.seen.length > KEPT_REQUESTS) this.seen.shift()

    // Take both now: while this request waits, a later one must not get its outcome.
    const wait = this.takePlanned(req.path, true)
    const outcome = this.takePlanned(req.path, false)
    if (wait && isWait(wait)) {
      this.waiting += 1
      await (wait.kind === 'hold' ? wait.until : new Promise((resolve) => setTimeout(resolve, wait.ms)))
      this.waiting -= 1
    }
    if (outcome?.kind === 'lose') await next()
    if (outcome?.kind === 'lose' || outcome?.kind === 'fail') {
      // Drop the finished reply first: Hono copies its headers to the next one.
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

  private async describe(context: Context): Promise<SeenRequest> {
    const { req } = context
    const body = req.method === 'GET' ? {} : await readParams(context).catch(() => ({}))
    return {
      method: req.method,
      path: req.path,
      headers: req.header(),
      query: req.query(),
      body: Object.fromEntries(Object.entries(body).map(([name, value]) => [name, describeFile(value)])),
    }
  }

  /** The same controls over HTTP, under /control. */
  routes() {
    const router = new Hono().use(ownOriginOnly)
    // Body: {path, kind: "refuse", reply: {status, msg, error_code}}, {path, kind: "fail"}, {path, kind: "lose"} or
    // {path, kind: "delay", ms}. `times` is 1 by default.
    router.post('/next', async (context) => {
      const { times = 1, ...entry } = await context.req.json<PlannedOutcome>()
      this.planned.push({ ...entry, times } as PlannedOutcome)
      return context.json({ status: 1 })
    })
    router.get('/requests', (context) => context.json(this.requests(context.req.query('path'))))
    // The text of the last captcha picture that this browser got.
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
