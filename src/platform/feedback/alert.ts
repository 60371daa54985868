/*
 * Shows a modal message with a single button and queues the messages, so that a second one waits
 * for the first. Each call chains its dialog onto the promise of the call before, which resolves
 * once the button or the cover's `close` has removed that dialog.
 */
import { addCover } from '../pages/covers'
import './alert.css'

export interface AlertOptions {
  title?: string
  content: string
  button?: string
}

const element = (tag: string, name: string, text: string): HTMLElement => {
  const made = document.createElement(tag)
  made.className = `ph-alert__${name}`
  made.textContent = text
  return made
}

const showAlert = ({ title = '提示', content, button = '确定' }: AlertOptions): Promise<void> =>
  new Promise((resolve) => {
    const root = document.createElement('div')
    root.className = 'ph-alert'
    const box = document.createElement('div')
    box.className = 'ph-alert__box'
    box.setAttribute('role', 'alertdialog')
    box.setAttribute('aria-modal', 'true')
    const action = element('button', 'button', button)
    const close = () => {
      removeCover()
      root.remove()
      resolve()
      return true
    }
    // The button and this cover share `close`, so either way out removes the cover and the dialog
    // and lets the queue go on.
    const removeCover = addCover({ inFront: () => true, close })
    action.addEventListener('click', close)
    // An empty title leaves out the heading, while undefined has already become the default.
    if (title) box.append(element('h2', 'title', title))
    box.append(element('p', 'content', content), action)
    root.append(box)
    document.body.append(root)
    action.focus({ preventScroll: true })
  })

let last: Promise<void> = Promise.resolve()

/** Alerts are shown one after the other. Resolves when the user has closed this one. */
export const systemAlert = (options: AlertOptions): Promise<void> =>
  (last = last.then(() => showAlert(options)))
