import { computed, ref, type Ref } from 'vue'
import { type Dialog, openDialog } from '@/common/dialog'
import { type RequestError, outcomeOf, toRequestError, type Outcome } from '@/common/errors'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { lookUp } from '@/common/lookUp'
import { pageState } from '@/common/pageState'
import { usePageContext } from '@/platform'
import { $user } from '@/project/user'

/** Where the user finds out whether something was done that got no answer. */
export interface PlaceToCheck {
  /** The button that leads there, such as "查看订单". */
  text: string
  open: () => unknown
}

export interface Action<Reply, Input extends unknown[] = []> {
  /** Stands on the loading mask. */
  loadingText?: string
  /** false: no loading mask. */
  mask?: boolean
  /** What keeps it from being sent, '' when nothing does. */
  validate?: () => string
  /** The user has to confirm this first, or agree in a way of the page's own, such as paying. */
  confirm?: Dialog | (() => Promise<boolean>)
  send: (...input: Input) => Promise<Reply>
  /** The success toast. */
  successText?: string
  /** Runs with the mask gone and the guard free, also when the page has closed meanwhile. */
  onSuccess?: (reply: Reply) => unknown
  /** By the server's code: the refusals that the caller tells in its own way, in place of the error toast. */
  errorHandlers?: Record<number, (error: RequestError) => unknown>
  /** Loads again what it changes: after success, and after a missing reply, since it may have succeeded. */
  reload?: () => unknown
  /** Runs after every other failure, when the error shows. */
  onError?: (error: RequestError) => void
  /** For what must not happen twice: after a missing reply it leads there, and asks before it sends again. */
  whereToCheck?: PlaceToCheck
  /** Finds out by itself how a call without a reply has ended; answers nothing while it can't tell. */
  findOutcome?: () => Promise<Outcome<Reply> | undefined>
  /** The server's answer is not the end yet: the owner calls `release`. The mask stays until then or goes now. */
  goesOn?: 'masked' | 'unmasked'
  /** It uploads pictures for a form. That can outlast the mask, so the page sends nothing else until it has ended. */
  uploadsPictures?: boolean
}

/** The server can still be at work when the phone has stopped waiting. */
const LOOKS_AFTER_MS = [0, 3000]

/** How many picture uploads are under way, by the box of their page. */
const uploads = new WeakMap<object, number>()

const SEND_AGAIN: Dialog = {
  title: '温馨提示',
  content: '上次提交未收到服务器回复，可能已提交成功。确定要再次提交吗？',
  confirmText: '再次提交',
}

export interface Actions {
  /** One is under way. It lasts longer than the mask, which ends after 25 seconds. */
  busy: Readonly<Ref<boolean>>
  /** Does nothing while another one is under way. Never rejects. */
  runAction: <Reply>(action: Action<Reply>) => Promise<void>
  release: () => void
  /** For calls that go out by other ways than `run`: tells of a failure as `run` does. */
  showFailure: (error: RequestError, check?: PlaceToCheck) => Promise<void>
}

/** What a page sends at a tap (cancel, delete, follow): one at a time, behind the mask, a failure as a toast. */
export function useAction(): Actions {
  const page = usePageContext()
  const busy = ref(false)
  let masked = false
  /** Something that must not happen twice got no reply, and nothing of its kind has succeeded since. */
  let isUnanswered = false

  function unmask(): void {
    if (masked) page.hideLoading()
    masked = false
  }

  function release(): void {
    unmask()
    busy.value = false
  }

  async function tellFailure(error: RequestError, check?: PlaceToCheck): Promise<void> {
    if (error.isUnanswered && check && page.isOpen.value) {
      const dialog = {
        title: '提交结果未知',
        content: error.msg,
        cancelText: '知道了',
        confirmText: check.text,
      }
      if ((await openDialog(dialog, page)) === 'confirm') await check.open()
      return
    }
    showError(error.msg)
    // It opens over the form, which stays as it was filled in.
    if (error.status === pageState.noLogin && page.isTop.value) $user.checkLogin()
  }

  const agreesTo = async (ask: NonNullable<Action<unknown>['confirm']>): Promise<boolean> =>
    typeof ask === 'function' ? ask() : (await openDialog(ask, page)) === 'confirm'

  async function runAction<Reply>(action: Action<Reply>): Promise<void> {
    if (busy.value) return
    try {
      const waits = uploads.get(page.box) && !action.uploadsPictures
      const text = waits ? '图片上传中，请稍候！' : action.validate?.()
      if (text) return showMessage(text)
      const isSameAccount = $user.sameAccount()
      if (action.whereToCheck && isUnanswered && !(await isToBeSentAgain(action))) return
      if (action.confirm && !(await agreesTo(action.confirm))) return
      // Another one may have begun while the question was open, and a payment can outlast the page.
      if (busy.value || !isSameAccount()) return
      begin(action)
      await finish(action, await send(action))
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (action.goesOn) release()
      const told = tellFailure(error, action.whereToCheck)
      action.onError?.(error)
      await told
    }
  }

  async function counted<Reply>(upload: () => Promise<Reply>): Promise<Reply> {
    const count = (change: number) => uploads.set(page.box, (uploads.get(page.box) ?? 0) + change)
    count(1)
    try {
      return await upload()
    } finally {
      count(-1)
    }
  }

  function begin({ loadingText, mask = true }: Pick<Action<unknown>, 'loadingText' | 'mask'>): void {
    busy.value = true
    masked = mask
    if (mask) page.showLoading(loadingText)
  }

  async function send<Reply>(action: Action<Reply>): Promise<Outcome<Reply>> {
    const outcome = await outcomeOf(() => (action.uploadsPictures ? counted(action.send) : action.send()))
    if (outcome.kind !== 'unknown' || !action.findOutcome) return outcome
    // It would end too early, and what is looked up must not be changed meanwhile.
    if (masked) page.showLoading(action.loadingText)
    return (await lookUp(action.findOutcome, LOOKS_AFTER_MS)) ?? outcome
  }

  /** The server may have carried it out since. Where that can't be seen, the user decides. */
  async function isToBeSentAgain<Reply>(action: Action<Reply>): Promise<boolean> {
    if (action.findOutcome) {
      begin(action)
      const outcome = await lookUp(action.findOutcome, [0])
      if (outcome?.kind === 'done') return finish(action, outcome).then(() => false)
      release()
    }
    return agreesTo(SEND_AGAIN)
  }

  async function finish<Reply>(action: Action<Reply>, outcome: Outcome<Reply>): Promise<unknown> {
    const { successText, reload, onSuccess, errorHandlers, goesOn, whereToCheck } = action
    if (whereToCheck && outcome.kind !== 'refused') isUnanswered = outcome.kind === 'unknown'
    if (outcome.kind !== 'done' || !goesOn) release()
    else if (goesOn === 'unmasked') unmask()
    if (outcome.kind !== 'refused') reload?.()
    if (outcome.kind === 'done') {
      // Who has left sees nothing of what follows.
      const text = successText ?? (whereToCheck && !page.isOpen.value ? '已提交成功！' : '')
      if (text) showSuccess(text)
      return onSuccess?.(outcome.reply)
    }
    const { error } = outcome
    const take = error.code === '' ? undefined : errorHandlers?.[error.code]
    if (!take) throw error
    return take(error)
  }

  return { busy, runAction, release, showFailure: tellFailure }
}

export interface Submit<Input extends unknown[]> {
  /** False while a request is under way. */
  allowUseSubmit: Readonly<Ref<boolean>>
  submit: (...input: Input) => Promise<void>
  release: () => void
}

/** Sends a page's form, once at a time. What the user typed stays when the server refuses. */
export function useSubmit<Input extends unknown[], Reply>(form: Action<Reply, Input>): Submit<Input> {
  const { busy, runAction, release } = useAction()
  return {
    allowUseSubmit: computed(() => !busy.value),
    submit: (...input) => runAction({ ...form, send: () => form.send(...input) }),
    release,
  }
}
