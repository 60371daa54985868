import { Hono, type Context } from 'hono'
import { defaultMarket } from '../src/project/records/markets'
import { type Account, makeAccounts } from './data/accounts'
import { refuse, Refusal, type Reply } from './reply'
import type { State } from './state'

export type Params = Record<string, unknown>
export type Method = 'GET' | 'POST' | 'DELETE'

/** A request of the app, with functions that read its parameters. They can be destructured. */
export class Call<User extends Account | undefined = Account | undefined> {
  constructor(
    /** Query, JSON body or form fields, and the named parts of the path (`:id`). */
    readonly params: Params,
    /** Site code from the request's header. */
    readonly site: string,
    readonly user: User,
    readonly state: State,
    readonly header: (name: string) => string,
    /** Origin of the address that was requested: "http://localhost:5173". */
    readonly origin: string,
  ) {}

  readonly text = (name: string): string => {
    const value = this.params[name]
    return typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''
  }

  readonly number = (name: string): number => Number(this.text(name)) || 0

  /** A list parameter. A single value becomes a list of one. */
  readonly list = (name: string): unknown[] => {
    const value = this.params[name]
    if (Array.isArray(value)) return value as unknown[]
    return value === undefined || value === '' ? [] : [value]
  }

  readonly record = (name: string): Params => {
    const value = this.params[name]
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Params) : {}
  }

  readonly file = (name: string): File | undefined => {
    const value = this.params[name]
    return value instanceof File ? value : undefined
  }

  /** State of the logged-in account, created by `make` at first use. All visitors share one. */
  readonly mine = <T>(make: () => T): T => this.state.part(make, this.user?.id ?? 'visitor')
}

export type MemberCall = Call<Account>

/**
 * Registers the handler of a path: `answer` for everybody, `member` only for logged-in users. A path belongs to the
 * platform server, unless "image:", "cloud:" or "material:" in front names another one.
 */
export interface Routes {
  answer(method: Method, path: string, handle: (call: Call) => Reply | Promise<Reply>): void
  member(method: Method, path: string, handle: (call: MemberCall) => Reply | Promise<Reply>): void
}
/** Registers the paths of one feature. */
export type Group = (routes: Routes) => void

/** "image:savePic" → "/image/savePic" */
const fullPath = (path: string) => {
  const [, server = 'platform', rest = ''] = /^(?:(image|cloud|material):)?\/?(.*)$/.exec(path) ?? []
  return `/${server}/${rest}`
}

export async function readParams(context: Context): Promise<Params> {
  const { req } = context
  if (req.method === 'GET' || req.method === 'DELETE') return { ...req.query(), ...req.param() }
  if (req.header('content-type')?.includes('form')) return { ...req.query(), ...(await req.parseBody()) }
  const text = await req.text()
  if (!text) return { ...req.param() }
  try {
    return { ...(JSON.parse(text) as Params), ...req.param() }
  } catch {
    return refuse('请求内容不是JSON')
  }
}

const envelope = ({ status, msg, data = {}, error_code = 0, error_data = {}, ...beside }: Reply) => ({
  status,
  msg,
  data,
  error_code,
  error_data,
  ...beside,
})

/** Addresses of this server, "/api/…" in the data, get the origin that the request was sent to. */
export function sendReply(context: Context, reply: Reply) {
  const { origin } = new URL(context.req.url)
  const body = JSON.stringify(envelope(reply)).replaceAll('"/api/', `"${origin}/api/`)
  return context.body(body, 200, { 'content-type': 'application/json; charset=utf-8' })
}

export function makeRoutes(state: () => State, groups: Group[]) {
  const router = new Hono()

  const registered = new Set<string>()

  const register = (method: Method, path: string, handle: (call: Call) => Reply | Promise<Reply>) => {
    // Hono would silently use the first of two equal paths, also when their parameters have different names.
    const name = `${method} ${fullPath(path).replace(/\/:\w+/g, '/:')}`
    if (registered.has(name)) throw new Error(`Two answers for ${method} ${path} in server/answers.`)
    registered.add(name)

    router.on(method, fullPath(path), async (context) => {
      const header = (name: string) => context.req.header(name) ?? ''
      const user = state().part(makeAccounts).byToken(header('token'))
      try {
        const params = await readParams(context)
        const { origin } = new URL(context.req.url)
        const site = header('site') || defaultMarket.code
        return sendReply(context, await handle(new Call(params, site, user, state(), header, origin)))
      } catch (error) {
        if (error instanceof Refusal) return sendReply(context, error.reply)
        throw error
      }
    })
  }

  const routes: Routes = {
    answer: register,
    member: (method, path, handle) =>
      register(method, path, (call) => {
        if (!call.user) throw new Refusal({ status: 3, msg: '登录已过期，请重新登录' })
        return handle(call as MemberCall)
      }),
  }
  for (const group of groups) group(routes)
  return router
}
