import type { RequestError } from '@/project/api/http'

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
