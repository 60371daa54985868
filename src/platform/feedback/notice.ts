import { holdTaps } from '../pages/tapShield'
import './notice.css'

/**
 * Toast and mask lie over every page, one above the other, and are drawn without the control library: they are needed
 * before anything else has loaded.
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
  // Impatience: what the mask is about to uncover isn't meant.
  root.addEventListener('click', holdTaps)
  document.body.append(root)
  layer = { root, mask, title, toast, icon, text }
  return layer
}

const SHOWN = 'ph-notice--shown'

const TOAST_MS = 1500
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** Takes the place of the toast before it, stays its full time, and never blocks touches. */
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

/** Blocks touches until `hideMask`. There is one: a second call changes its title. */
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

/** For a question that comes in the middle of masked work: the mask steps aside until it is answered. */
export async function withoutMask<T>(ask: () => Promise<T>): Promise<T> {
  const { root } = getLayer()
  root.classList.add('ph-notice--aside')
  try {
    return await ask()
  } finally {
    root.classList.remove('ph-notice--aside')
  }
}
