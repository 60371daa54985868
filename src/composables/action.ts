/** What a tap sends, and the memory of what was sent without getting a reply. */
import type { Dialog } from '@/common/dialog'
import type { Outcome, RequestError } from '@/common/errors'
import type { PageContext } from '@/platform'
import { store, type SentAttempt } from '@/project/store'
import { $user } from '@/project/user'

/** The page on which the user sees whether a call that got no reply was carried out. */
export interface PlaceToCheck {
  /** The text of the button that leads there, such as "查看订单". */
  text: string
  open: () => unknown
}

export interface Options<Reply> {
  /** Text under the loading spinner. */
  loadingText?: string
  /** false: no loading mask. */
  mask?: boolean
  /** Returns the first error text, which is shown instead of sending, or ''. */
  validate?: () => string
  /** The dialog that the user has to confirm before it is sent, or a function that asks in another way (a payment). */
  confirm?: Dialog | (() => Promise<boolean>)
  successText?: string
  /** Called after success, even if the page has closed. May start another action. */
  onSuccess?: (reply: Reply) => unknown
  /** By the server's error code: called instead of the error toast. */
  errorHandlers?: Record<number, (error: RequestError) => unknown>
  /** Loads again what the action changes. Also called after a missing reply, since the server may have carried it out. */
  reload?: () => unknown
  /** Called after any failure without an error handler, when the toast shows. */
  onError?: (error: RequestError) => void
  /**
   * For what must not happen twice (an order, a payment). After a missing reply, the next tap asks before it is sent again,
   * also when the page was closed and opened anew.
   */
  whereToCheck?: PlaceToCheck
  /**
   * What must not happen twice, if the page sends several such things: the fee of a row, a SKU for the cart. By default it
   * is the page's form.
   */
  subject?: string
  /** Stays busy after success, until `release` is called. */
  once?: boolean
  /** It uploads pictures of a form. Other actions of the page are refused until it has ended. */
  uploadsPictures?: boolean
}

/** Needs no more than `send`. */
export interface Call<Reply, Input extends unknown[] = []> extends Options<Reply> {
  content?: undefined
  findOutcome?: undefined
  send: (...input: Input) => Promise<Reply>
}

/** `content` is what the user wants to have saved. So a corrected form is never taken for its former version. */
export interface Form<Reply, Content> extends Options<Reply> {
  /** Without verification codes. Called once, when `validate` has found no error. The result is copied as JSON. */
  content: () => Content
  send: (content: Content) => Promise<Reply>
  /**
   * Finds out from the server's records how the call that sent `content` has ended, if it got no reply; undefined while that
   * can't be told. Don't read the form here: the user may have changed it since.
   */
  findOutcome?: (content: Content) => Promise<Outcome<Reply> | undefined>
}

/** What a tap sends. */
export type Action<Reply, Content = unknown> = Call<Reply> | Form<Reply, Content>

/** An action with the content of one tap. */
export interface Attempt<Reply> extends Options<Reply>, SentAttempt {
  /** The same for all attempts at the same thing, also on other pages. */
  key: string
  send: () => Promise<Reply>
  findOutcome?: () => Promise<Outcome<Reply> | undefined>
}

export function attemptOf<Reply, Content>(
  action: Action<Reply, Content>,
  page: Pick<PageContext, 'address' | 'instance'>,
): Attempt<Reply> {
  const { subject, whereToCheck } = action
  const key = `${$user.accountId()} ${subject ?? `${page.address} ${whereToCheck?.text}`}`
  const form = subject ?? page.instance
  if (!action.content) return { ...action, key, form }

  const { findOutcome } = action
  const text = JSON.stringify(action.content())
  const content = JSON.parse(text) as Content
  return {
    ...action,
    key,
    form,
    text,
    send: () => action.send(content),
    findOutcome: findOutcome && (() => findOutcome(content)),
  }
}

/** The last attempt at the same thing, if it got no reply. One from another form only counts if its content was the same. */
export function formerOf<Reply>({ key, form, text }: Attempt<Reply>): SentAttempt | undefined {
  const former = store.state.unanswered[key]
  return former?.form === form || former?.text === text ? former : undefined
}

/** Remembers the attempt until the server has replied, since the user can leave the page and try again on a new one. */
export async function remember<Reply>(
  attempt: Attempt<Reply>,
  send: () => Promise<Outcome<Reply>>,
): Promise<Outcome<Reply>> {
  if (!attempt.whereToCheck) return send()
  const { key } = attempt
  const former = store.state.unanswered[key]
  store.saveUnanswered(key, attempt)
  const outcome = await send()
  store.saveUnanswered(key, { done: undefined, refused: former, unknown: attempt }[outcome.kind])
  return outcome
}
