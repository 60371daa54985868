import { onScopeDispose, ref, type Ref } from 'vue'
import { type Dialog, openDialog } from '@/common/dialog'
import { type RequestError, outcomeOf, toRequestError, type Outcome } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { askUntilKnown } from '@/common/askUntilKnown'
import { pageState } from '@/common/pageState'
import { usePageContext } from '@/platform'
import { store, type SentAttempt } from '@/project/store'
import { $user } from '@/project/user'
import {
  attemptOf,
  formersOf,
  remember,
  type Action,
  type Attempt,
  type Options,
  type PlaceToCheck,
} from './action'

export type { Action, PlaceToCheck } from './action'

/** The `busy` of each component that is uploading pictures, by the `instance` of its page. */
const uploads = new WeakMap<object, Set<Ref<boolean>>>()

const SEND_AGAIN: Dialog = {
  title: '温馨提示',
  content: '上次提交未收到服务器回复，可能已提交成功。确定要再次提交吗？',
  confirmText: '再次提交',
}

/** The former version was accepted, so the present one makes a further record. */
const SEND_FURTHER: Dialog = {
  ...SEND_AGAIN,
  content: '上次提交的内容已提交成功，当前内容尚未提交。再次提交会另外新增一条，确定要再次提交吗？',
}

export interface Actions {
  /** An action is under way. The loading mask is no proof of it: that ends after 25 seconds. */
  busy: Readonly<Ref<boolean>>
  /** While another action is under way, it only says so. Never rejects. */
  runAction: <Reply, Content>(action: Action<Reply, Content>) => Promise<void>
  /** For taps that only open something: returns whether an action is under way, and then tells the user. */
  refuseIfBusy: () => boolean
  release: () => void
  /** Shows a failure like `runAction` does, for calls that are sent in other ways. */
  showFailure: (error: RequestError, whereToCheck?: PlaceToCheck) => Promise<void>
}

/** What a page sends at a tap (cancel, delete, follow): one at a time, behind the mask, failures as a toast. */
export function useAction(): Actions {
  const page = usePageContext()
  const busy = ref(false)
  /** Whether the action under way was started with a mask, which may have ended since. */
  let hasMask = false

  const uploading = uploads.get(page.instance) ?? new Set()
  uploads.set(page.instance, uploading)
  // Whoever closes a dialog gives up the pictures that it is uploading.
  onScopeDispose(() => uploading.delete(busy) && hideMask())

  function refuseIfBusy(): boolean {
    // The mask may have ended. A tap ignored in silence would seem to have caused the success of the first one.
    if (busy.value && hasMask) showMessage('正在提交，请稍候！')
    return busy.value
  }

  function start({ loadingText, mask = true }: Options<never>): void {
    busy.value = true
    hasMask = mask
    if (mask) page.showLoading(loadingText)
  }

  function hideMask(): void {
    if (hasMask) page.hideLoading()
    hasMask = false
  }

  function release(): void {
    hideMask()
    busy.value = false
  }

  /** `reloads`: the page loads again what the call may have changed. */
  async function showFailure(error: RequestError, place?: PlaceToCheck, reloads = false): Promise<void> {
    // The toast of a failed reload would cover that of the missing reply.
    if (error.isUnanswered && (place || reloads) && page.isOpen) {
      const dialog = { title: '提交结果未知', content: error.msg }
      const buttons = place
        ? { cancelText: '知道了', confirmText: place.text }
        : { showCancel: false, confirmText: '知道了' }
      if ((await openDialog({ ...dialog, ...buttons }, page)) === 'confirm') await place?.open()
      return
    }
    showError(error.msg)
    // The login page opens over the form, which keeps what was typed.
    if (error.status === pageState.noLogin && page.isTop) $user.checkLogin()
  }

  const isConfirmed = async (confirm: NonNullable<Options<never>['confirm']>): Promise<boolean> =>
    typeof confirm === 'function' ? confirm() : (await openDialog(confirm, page)) === 'confirm'

  async function runAction<Reply, Content>(action: Action<Reply, Content>): Promise<void> {
    if (refuseIfBusy()) return
    try {
      const isUploading = uploading.size > 0 && !action.uploadsPictures
      const fault = isUploading ? '图片上传中，请稍候！' : action.validate?.()
      if (fault) return showMessage(fault)
      const isSameAccount = $user.sameAccount()
      const attempt = attemptOf(action, page)
      const formers = formersOf(attempt)
      if (formers.length && !(await mayBeSentAgain(attempt, formers))) return
      if (action.confirm && !(await isConfirmed(action.confirm))) return
      // Another action may have started while the dialog was open, and the account may have changed.
      if (refuseIfBusy() || !isSameAccount()) return
      start(attempt)
      await finish(attempt, await remember(attempt, () => send(attempt)))
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (action.once) release()
      const shown = showFailure(error, action.whereToCheck, Boolean(action.reload ?? action.onError))
      action.onError?.(error)
      await shown
    }
  }

  async function send<Reply>(attempt: Attempt<Reply>): Promise<Outcome<Reply>> {
    if (attempt.uploadsPictures) uploading.add(busy)
    const outcome = await outcomeOf(attempt.send)
    uploading.delete(busy)
    if (outcome.kind !== 'unknown' || !attempt.findOutcome) return outcome
    // Shown anew, since the mask's 25 seconds would end during the search.
    if (hasMask) page.showLoading(attempt.loadingText)
    return (await askUntilKnown(attempt.findOutcome)) ?? outcome
  }

  /** If the server has carried out the former attempt, an unchanged form counts as sent. Otherwise the user decides. */
  async function mayBeSentAgain<Reply>(attempt: Attempt<Reply>, formers: SentAttempt[]): Promise<boolean> {
    const former = formers[formers.length - 1]
    const isSame = former.text === attempt.text
    // From now on, a record found on the server could be that of the other version.
    if (!isSame || !former.findOutcome) attempt.findOutcome = undefined

    if (!former.findOutcome) return isConfirmed(SEND_AGAIN)
    start(attempt)
    const outcome = await askUntilKnown(former.findOutcome, [0])
    if (outcome?.kind === 'done' && isSame && former.subject === attempt.subject) {
      store.forgetUnanswered((one) => formers.includes(one))
      await finish(attempt, outcome as Outcome<Reply>)
      return false
    }
    release()
    if (outcome?.kind !== 'done') return isConfirmed(SEND_AGAIN)
    const place = attempt.whereToCheck
    const answer = await openDialog({ ...SEND_FURTHER, cancelText: place?.text }, page)
    if (answer === 'cancel') await place?.open()
    return answer === 'confirm'
  }

  async function finish<Reply>(attempt: Attempt<Reply>, outcome: Outcome<Reply>): Promise<unknown> {
    const { successText, reload, onSuccess, once, whereToCheck } = attempt
    if (outcome.kind === 'done' && once) hideMask()
    else release()
    if (outcome.kind !== 'refused') reload?.()
    if (outcome.kind !== 'done') throw outcome.error
    // Users who have left the page don't see what `onSuccess` shows there.
    const text = successText ?? (whereToCheck && !page.isOpen ? '已提交成功！' : '')
    if (text) showSuccess(text)
    return onSuccess?.(outcome.reply)
  }

  return { busy, runAction, refuseIfBusy, release, showFailure }
}
