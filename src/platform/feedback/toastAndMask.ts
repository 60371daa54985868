import { holdTaps } from '../pages/tapShield'
import './toastAndMask.css'

/**
 * The toast and the loading mask, above all pages. They are made without the control library, since they can be needed
 * before that is loaded.
 */
interface Layer {
  root: HTMLElement
  mask: HTMLElement
  title: HTMLElement
  toast: HTMLElement
  icon: HTMLImageElement
  text: HTMLElement
}

let layer: Layer | undefined

const part = (name: string, ...children: Node[]): HTMLElement => {
  const element = document.createElement('div')
  element.className = `ph-notice__${name}`
  element.append(...children)
  return element
}

const getLayer = (): Layer => {
  if (layer?.root.isConnected) return layer
  const icon = new Image(50, 50)
  icon.className = 'ph-notice__icon'
  icon.alt = ''
  const title = part('title')
  const text = part('text')
  const mask = part('mask', part('spinner'), title)
  const toast = part('toast', icon, text)
  mask.setAttribute('role', 'status')
  toast.setAttribute('role', 'status')
  const root = document.createElement('div')
  root.className = 'ph-notice'
  root.append(mask, toast)
  // The mask may disappear under the finger of an impatient user, whose next tap isn't meant for the page.
  root.addEventListener('click', holdTaps)
  document.body.append(root)
  layer = { root, mask, title, toast, icon, text }
  return layer
}

const SHOWN = 'ph-notice--shown'

const TOAST_MS = 1500
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** Replaces the previous toast, and never blocks touches. */
export const showToast = (text: string, options: { icon?: string } = {}): void => {
  const { toast, icon, text: line } = getLayer()
  line.textContent = text
  icon.hidden = !options.icon
  if (options.icon) icon.src = options.icon
  toast.classList.add(SHOWN)
  clearTimeout(toastTimer)
  toastTimer = setTimeout(hideToast, TOAST_MS)
}

export const hideToast = (): void => layer?.toast.classList.remove(SHOWN)

/** Blocks touches until `hideMask`. There is only one mask: a second call changes its title. */
export const showMask = (title = ''): void => {
  const { root, mask, title: line } = getLayer()
  line.textContent = title
  line.hidden = !title
  mask.classList.add(SHOWN)
  root.classList.add('ph-notice--blocking')
}

export const hideMask = (): void => {
  layer?.mask.classList.remove(SHOWN)
  layer?.root.classList.remove('ph-notice--blocking')
}

/** Hides the mask while the user answers a question. */
export async function withoutMask<T>(ask: () => Promise<T>): Promise<T> {
  const { root } = getLayer()
  root.classList.add('ph-notice--aside')
  try {
    return await ask()
  } finally {
    root.classList.remove('ph-notice--aside')
  }
}
