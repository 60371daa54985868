import { nextTick, watch } from 'vue'
import { getPages, openPage, type OpenedPage, type PageContext } from '@/platform'

/** The texts and buttons of a dialog. */
export interface Dialog {
  title?: string
  /** Plain text; "\n" starts a new line. */
  content?: string
  /** `content` is simple HTML. Pass values from the server or the user through `escapeHtml`. */
  html?: boolean
  showCancel?: boolean
  cancelText?: string
  cancelColor?: string
  confirmText?: string
  confirmColor?: string
}

/** `dismissed`: closed by the back key, or together with its page. */
export type DialogResult = 'confirm' | 'cancel' | 'dismissed'

export interface DialogAnswer {
  confirm: boolean
  cancel: boolean
}

export interface DialogRecord extends Dialog {
  /** Called with the answer, not when the dialog is dismissed. */
  success?: (answer: DialogAnswer) => void
}

/** The page that a dialog belongs to. */
type DialogPage = Pick<PageContext, 'isOpen' | 'isTop'>

interface Question {
  dialog: Dialog
  page?: DialogPage
  shown?: OpenedPage
  resolve(result: DialogResult): void
}

const ROUTE = '/pages/common/modal/modal'

/** Dialogs that are open or waiting, in the order of the calls. */
const questions = new Set<Question>()

function end(question: Question, result: DialogResult): void {
  questions.delete(question)
  question.resolve(result)
}

/** A page's dialog waits until the page is on top: no other dialog or page covers it. */
const isDue = ({ page, shown }: Question): boolean =>
  !shown && (page ? page.isTop : `/${getPages().at(-1)?.route}` !== ROUTE)

function showNext(): void {
  const question = [...questions].find(isDue)
  if (!question) return
  question.shown = openPage(ROUTE, {
    query: { data: JSON.stringify(question.dialog) },
    events: { success: ({ confirm }: DialogAnswer) => end(question, confirm ? 'confirm' : 'cancel') },
  })
}

/** Ends dialogs that were closed without an answer, or whose page has closed. Called when pages open or close. */
function followPages(): void {
  for (const question of questions) {
    const { page, shown } = question
    if (page?.isOpen !== false && shown?.isOpen !== false) continue
    shown?.close()
    end(question, 'dismissed')
  }
  // Let the caller of the closed dialog react first: it may close the page that the next dialog belongs to.
  if (questions.size) void nextTick(showNext)
}

watch(getPages, followPages)

/** Opens a dialog, one after another. Pages call `confirm` and `alert` of `usePage` instead. */
export function openDialog(dialog: Dialog, page?: DialogPage): Promise<DialogResult> {
  if (page && !page.isOpen) return Promise.resolve('dismissed')
  return new Promise((resolve) => {
    questions.add({ dialog, page, resolve })
    showNext()
  })
}

/** Opens a dialog from code that belongs to no page. */
export function showModal({ success, ...dialog }: DialogRecord): void {
  void openDialog(dialog).then((result) => {
    if (result !== 'dismissed') success?.({ confirm: result === 'confirm', cancel: result === 'cancel' })
  })
}
