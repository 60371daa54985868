/** The one record with which every call rejects. */
export interface RequestError {
  /** -1 login expired, -100 refused, -101 unreadable reply, -102 address not allowed, -10000 no reply. */
  status: number
  /** The server's own code; NaN when it gave none. */
  code: number | ''
  msg: string
  error: unknown
  /** The call changes something, and its reply is missing or unreadable: the server may have done it. */
  isUnanswered?: boolean
}

const FAULT = { status: -101, code: 10001 } as const

/** A failure in the app's own words, to be thrown inside a load or a submission. `status` is a page status. */
export const requestError = (msg: string, status: number = FAULT.status): RequestError => ({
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

/** Whatever was thrown, as a failed call. A fault of the app's own also goes to the console. */
export function toRequestError(thrown: unknown): RequestError {
  if (isRequestError(thrown)) return thrown
  console.error(thrown)
  return { ...FAULT, msg: `应用:${thrown instanceof Error ? thrown.message : String(thrown)}`, error: thrown }
}

/** How a call that changes something has ended. `unknown`: the server may have done it, so don't just send it again. */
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

/** How a call without a reply has ended. Without a proof nothing can be told yet: the server may still be at work. */
export const doneIf = (proof: unknown): Outcome<undefined> | undefined =>
  proof ? { kind: 'done', reply: undefined } : undefined
