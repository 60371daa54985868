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
  /** Loads again what the action changes. Also called after a missing reply, since the server may have carried it out. */
  reload?: () => unknown
  /** Called after any failure, when the toast shows. */
  onError?: (error: RequestError) => void
  /**
   * For what must not happen twice (an order, a payment). After a missing reply, the next attempt at the same subject asks
   * before it is sent again, also when the page was closed and opened anew.
   */
  whereToCheck?: PlaceToCheck & {
    /**
     * What is sent. The form that the user fills in: it stays the same when it is corrected, and another form with the same
     * content counts as the same too. Or a text, if there is a name for it: the fee of a row, a SKU for the cart. Or the
     * names of several things that are sent together: asks if one of them was sent before.
     */
    subject: object | string | string[]
  }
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
  send: () => Promise<Reply>
  findOutcome?: () => Promise<Outcome<Reply> | undefined>
}

export function attemptOf<Reply, Content>(
  action: Action<Reply, Content>,
  { route }: Pick<PageContext, 'route'>,
): Attempt<Reply> {
  const { subject = {} } = action.whereToCheck ?? {}
  const own = {
    ...action,
    subject: typeof subject === 'string' ? `${$user.accountId()} ${subject}` : subject,
  }
  if (!own.content) return own

  const { send, findOutcome } = own
  const json = JSON.stringify(own.content())
  const content = JSON.parse(json) as Content
  return {
    ...own,
    text: `${$user.accountId()} ${route} ${json}`,
    send: () => send(content),
    findOutcome: findOutcome && (() => findOutcome(content)),
  }
}

/** Each upload of the same picture gets another address. */
const withoutPictures = (text?: string) =>
  text?.replace(/"[^"\s]*\/[^"\s]*\.(jpe?g|png|gif|webp)[^"\s]*"/gi, '""')

const haveCommonName = (one: unknown, other: unknown): boolean =>
  Array.isArray(one) && Array.isArray(other) && one.some((name) => other.includes(name))

/** The attempts at the same thing that got no reply, the newest last. */
export function formersOf<Reply>({ whereToCheck, subject, text }: Attempt<Reply>): SentAttempt[] {
  if (!whereToCheck) return []
  const content = withoutPictures(text)
  return store.state.unanswered.filter(
    (former) =>
      former.subject === subject ||
      haveCommonName(former.subject, subject) ||
      (content && withoutPictures(former.text) === content),
  )
}

/** Remembers the attempt until the server has replied, since the user can leave the page and try again on a new one. */
export async function remember<Reply>(
  attempt: Attempt<Reply>,
  send: () => Promise<Outcome<Reply>>,
): Promise<Outcome<Reply>> {
  if (!attempt.whereToCheck) return send()
  const formers = formersOf(attempt)
  store.addUnanswered(attempt)
  const outcome = await send()
  if (outcome.kind !== 'unknown') store.forgetUnanswered((one) => one === attempt)
  if (outcome.kind === 'done') store.forgetUnanswered((one) => formers.includes(one))
  return outcome
}
