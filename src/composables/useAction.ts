import { computed, ref, type Ref } from 'vue'
import { type Dialog, openDialog } from '@/common/dialog'
import { type RequestError, outcomeOf, toRequestError, type Outcome } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { askUntilKnown } from '@/common/askUntilKnown'
import { pageState } from '@/common/pageState'
import { usePageContext } from '@/platform'
import { $user } from '@/project/user'

/** The page on which the user sees whether a call that got no reply was carried out. */
export interface PlaceToCheck {
  /** The text of the button that leads there, such as "查看订单". */
  text: string
  open: () => unknown
}

/** What a tap sends. Only `send` is needed. */
export interface Action<Reply, Input extends unknown[] = []> {
  /** Text under the loading spinner. */
  loadingText?: string
  /** false: no loading mask. */
  mask?: boolean
  /** Returns the first error text, which is shown instead of sending, or ''. */
  validate?: () => string
  /** The dialog that the user has to confirm before it is sent, or a function that asks in another way (a payment). */
  confirm?: Dialog | (() => Promise<boolean>)
  send: (...input: Input) => Promise<Reply>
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
   * For what must not happen twice (an order, a payment). After a missing reply a dialog leads the user there, and the
   * next tap asks before it is sent again.
   */
  whereToCheck?: PlaceToCheck
  /** Finds out from the server's records how a call without a reply has ended; undefined while that can't be told. */
  findOutcome?: () => Promise<Outcome<Reply> | undefined>
  /** Stays busy after success, until `release` is called. */
  once?: boolean
  /** It uploads pictures of a form. Other actions of the page are refused until it has ended. */
  uploadsPictures?: boolean
}

/** How long to wait before each look for the outcome: the server may still be at work after the time-out. */
const OUTCOME_PAUSES_MS = [0, 3000]

/** The number of picture uploads under way, by the `box` of their page, which all of its components share. */
const uploads = new WeakMap<object, number>()

const SEND_AGAIN: Dialog = {
  title: '温馨提示',
  content: '上次提交未收到服务器回复，可能已提交成功。确定要再次提交吗？',
  confirmText: '再次提交',
}

export interface Actions {
  /** An action is under way. The loading mask is no proof of it: that ends after 25 seconds. */
  busy: Readonly<Ref<boolean>>
  /** Does nothing while another action is under way. Never rejects. */
  runAction: <Reply>(action: Action<Reply>) => Promise<void>
  release: () => void
  /** Shows a failure like `runAction` does, for calls that are sent in other ways. */
  showFailure: (error: RequestError, whereToCheck?: PlaceToCheck) => Promise<void>
}

/** What a page sends at a tap (cancel, delete, follow): one at a time, behind the mask, failures as a toast. */
export function useAction(): Actions {
  const page = usePageContext()
  const busy = ref(false)
  let isMasked = false
  /** An action with `whereToCheck` got no reply, and none has succeeded since. */
  let isOutcomeUnknown = false

  function start({ loadingText, mask = true }: Pick<Action<unknown>, 'loadingText' | 'mask'>): void {
    busy.value = true
    isMasked = mask
    if (mask) page.showLoading(loadingText)
  }

  function hideMask(): void {
    if (isMasked) page.hideLoading()
    isMasked = false
  }

  function release(): void {
    hideMask()
    busy.value = false
  }

  async function showFailure(error: RequestError, whereToCheck?: PlaceToCheck): Promise<void> {
    if (error.isUnanswered && whereToCheck && page.isOpen.value) {
      const dialog = {
        title: '提交结果未知',
        content: error.msg,
        cancelText: '知道了',
        confirmText: whereToCheck.text,
      }
      if ((await openDialog(dialog, page)) === 'confirm') await whereToCheck.open()
      return
    }
    showError(error.msg)
    // The login page opens over the form, which keeps what was typed.
    if (error.status === pageState.noLogin && page.isTop.value) $user.checkLogin()
  }

  const isConfirmed = async (confirm: NonNullable<Action<unknown>['confirm']>): Promise<boolean> =>
    typeof confirm === 'function' ? confirm() : (await openDialog(confirm, page)) === 'confirm'

  async function runAction<Reply>(action: Action<Reply>): Promise<void> {
    if (busy.value) return
    try {
      const isUploading = uploads.get(page.box) && !action.uploadsPictures
      const fault = isUploading ? '图片上传中，请稍候！' : action.validate?.()
      if (fault) return showMessage(fault)
      const isSameAccount = $user.sameAccount()
      if (action.whereToCheck && isOutcomeUnknown && !(await mayBeSentAgain(action))) return
      if (action.confirm && !(await isConfirmed(action.confirm))) return
      // Another action may have started while the dialog was open, and the account may have changed.
      if (busy.value || !isSameAccount()) return
      start(action)
      await finish(action, await send(action))
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (action.once) release()
      const shown = showFailure(error, action.whereToCheck)
      action.onError?.(error)
      await shown
    }
  }

  async function countUpload<Reply>(upload: () => Promise<Reply>): Promise<Reply> {
    const count = (change: number) => uploads.set(page.box, (uploads.get(page.box) ?? 0) + change)
    count(1)
    try {
      return await upload()
    } finally {
      count(-1)
    }
  }

  async function send<Reply>(action: Action<Reply>): Promise<Outcome<Reply>> {
    const outcome = await outcomeOf(() => (action.uploadsPictures ? countUpload(action.send) : action.send()))
    if (outcome.kind !== 'unknown' || !action.findOutcome) return outcome
    // Shown anew, since the mask's 25 seconds would end during the search.
    if (isMasked) page.showLoading(action.loadingText)
    return (await askUntilKnown(action.findOutcome, OUTCOME_PAUSES_MS)) ?? outcome
  }

  /** The last attempt got no reply. If the server has carried it out by now, this finishes it; else the user decides. */
  async function mayBeSentAgain<Reply>(action: Action<Reply>): Promise<boolean> {
    if (action.findOutcome) {
      start(action)
      const outcome = await askUntilKnown(action.findOutcome, [0])
      if (outcome?.kind === 'done') {
        await finish(action, outcome)
        return false
      }
      release()
    }
    return isConfirmed(SEND_AGAIN)
  }

  async function finish<Reply>(action: Action<Reply>, outcome: Outcome<Reply>): Promise<unknown> {
    const { successText, reload, onSuccess, errorHandlers, once, whereToCheck } = action
    if (whereToCheck && outcome.kind !== 'refused') isOutcomeUnknown = outcome.kind === 'unknown'
    if (outcome.kind === 'done' && once) hideMask()
    else release()
    if (outcome.kind !== 'refused') reload?.()
    if (outcome.kind === 'done') {
      // Users who have left the page don't see what `onSuccess` shows there.
      const text = successText ?? (whereToCheck && !page.isOpen.value ? '已提交成功！' : '')
      if (text) showSuccess(text)
      return onSuccess?.(outcome.reply)
    }
    const { error } = outcome
    const handleError = error.code === '' ? undefined : errorHandlers?.[error.code]
    if (!handleError) throw error
    return handleError(error)
  }

  return { busy, runAction, release, showFailure }
}

export interface Submit<Input extends unknown[]> {
  /** False while a request is under way. */
  allowUseSubmit: Readonly<Ref<boolean>>
  submit: (...input: Input) => Promise<void>
  release: () => void
}

/** Sends a page's form, one request at a time. What the user typed stays when the server refuses it. */
export function useSubmit<Input extends unknown[], Reply>(form: Action<Reply, Input>): Submit<Input> {
  const { busy, runAction, release } = useAction()
  return {
    allowUseSubmit: computed(() => !busy.value),
    submit: (...input) => runAction({ ...form, send: () => form.send(...input) }),
    release,
  }
}
