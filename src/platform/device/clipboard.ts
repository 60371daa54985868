import { Capacitor } from '@capacitor/core'
import { showToast } from '../feedback/toastAndMask'

/** Browsers offer `navigator.clipboard` only to pages loaded by https. `execCommand` works on the others, too. */
const copyInBrowser = async (text: string): Promise<void> => {
  if (navigator.clipboard) {
    const copied = await navigator.clipboard.writeText(text).then(
      () => true,
      () => false,
    )
    if (copied) return
  }
  const box = document.createElement('textarea')
  box.value = text
  box.readOnly = true
  box.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(box)
  box.select()
  const copied = document.execCommand('copy')
  box.remove()
  if (!copied) throw new Error('复制失败')
}

const copyOnPhone = async (text: string): Promise<void> => {
  const { Clipboard } = await import('./plugins')
  await Clipboard.write({ string: text })
}

export const copyText = async (text: string, { silent = false } = {}): Promise<void> => {
  await (Capacitor.isNativePlatform() ? copyOnPhone(text) : copyInBrowser(text))
  if (!silent) showToast('内容已复制')
}
