/** Every failed server call rejects with this. */
export interface RequestError {
  /** -1 login expired, -100 refused, -101 unreadable reply or app error, -102 address not allowed, -10000 no reply. */
  status: number
  /** The server's code for the reason, NaN if its reply has none. 10001 and 10002 are the app's own. Otherwise ''. */
  code: number | ''
  msg: string
  error: unknown
  /** The call changes something, and its reply is missing or unreadable: the server may have carried it out. */
  isUnanswered?: boolean
}

/** Status and code of an error in the app's own code. */
const APP_ERROR = { status: -101, code: 10001 } as const

/** A failure with a text of the app's own, to be thrown while loading or sending. `status` becomes the page status. */
export const requestError = (msg: string, status: number = APP_ERROR.status): RequestError => ({
  status,
  code: '',
  msg,
  error: undefined,
})

const isRequestError = (thrown: unknown): thrown is RequestError =>
  typeof thrown === 'object' &&
  thrown !== null &&
  typeof Reflect.get(thrown, 'status') === 'number' &&
  typeof Reflect.get(thrown, 'msg') === 'string'

/** Turns anything that was thrown into a `RequestError`. An error in the app's own code is logged as well. */
export function toRequestError(thrown: unknown): RequestError {
  if (isRequestError(thrown)) return thrown
  console.error(thrown)
  return {
    ...APP_ERROR,
    msg: `应用:${thrown instanceof Error ? thrown.message : String(thrown)}`,
    error: thrown,
  }
}

/**
 * How a call that changes something has ended. `unknown`: the server may have carried it out, so it must not simply be sent
 * again.
 */
export type Outcome<Reply> =
  { kind: 'done'; reply: Reply } | { kind: 'refused' | 'unknown'; error: RequestError }

export async function outcomeOf<Reply>(send: () => Promise<Reply>): Promise<Outcome<Reply>> {
  try {
    return { kind: 'done', reply: await send() }
  } catch (thrown) {
    const error = toRequestError(thrown)
    return { kind: error.isUnanswered ? 'unknown' : 'refused', error }
  }
}

/** For a call without a reply. Without proof its outcome stays open, since the server may still be at work on it. */
export const doneIf = (proof: unknown): Outcome<undefined> | undefined =>
  proof ? { kind: 'done', reply: undefined } : undefined
