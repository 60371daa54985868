import { nextTick, watch } from 'vue'
import { getPages, openWatched, type OpenedPage, type PageContext } from '@/platform'

/** A question on a page of its own. */
export interface Dialog {
  title?: string
  /** Plain text, in which "\n" breaks the line. */
  content?: string
  /** `content` is simple HTML: put what comes from elsewhere through `escapeHtml`. */
  html?: boolean
  showCancel?: boolean
  cancelText?: string
  cancelColor?: string
  confirmText?: string
  confirmColor?: string
}

/** Dismissed: left by the back key, or its page has closed. */
export type DialogResult = 'confirm' | 'cancel' | 'dismissed'

export interface DialogAnswer {
  confirm: boolean
  cancel: boolean
}

export interface DialogRecord extends Dialog {
  /** Not called when the dialog is left with the back key. */
  success?: (answer: DialogAnswer) => void
}

type Owner = Pick<PageContext, 'isOpen' | 'isTop'>

interface Question {
  dialog: Dialog
  owner?: Owner
  shown?: OpenedPage
  resolve(result: DialogResult): void
}

const ROUTE = '/pages/common/modal/modal'

/** Waiting or on the screen, in the order in which they were asked. */
const questions = new Set<Question>()

function end(question: Question, result: DialogResult): void {
  questions.delete(question)
  question.resolve(result)
}

/** A page asks when it is on top: not over its own dialog, and not over a page that the user has gone on to. */
const isDue = ({ owner, shown }: Question): boolean =>
  !shown && (owner ? owner.isTop.value : `/${getPages().at(-1)?.route}` !== ROUTE)

function showNext(): void {
  const question = [...questions].find(isDue)
  if (!question) return
  question.shown = openWatched(ROUTE, {
    query: { data: JSON.stringify(question.dialog) },
    events: { success: ({ confirm }: DialogAnswer) => end(question, confirm ? 'confirm' : 'cancel') },
  })
}

function followPages(): void {
  for (const question of questions) {
    const { owner, shown } = question
    if (owner?.isOpen.value !== false && shown?.isOpen() !== false) continue
    shown?.close()
    end(question, 'dismissed')
  }
  // Whoever has just got an answer acts on it first: he may close the page that the next question belongs to.
  if (questions.size) void nextTick(showNext)
}

watch(getPages, followPages)

/** Dialogs come one after another. Pages ask with `confirm` and `alert` of `usePage`. */
export function openDialog(dialog: Dialog, owner?: Owner): Promise<DialogResult> {
  if (owner && !owner.isOpen.value) return Promise.resolve('dismissed')
  return new Promise((resolve) => {
    questions.add({ dialog, owner, resolve })
    showNext()
  })
}

/** For code that belongs to no page. */
export function showModal({ success, ...dialog }: DialogRecord): void {
  void openDialog(dialog).then((result) => {
    if (result !== 'dismissed') success?.({ confirm: result === 'confirm', cancel: result === 'cancel' })
  })
}
