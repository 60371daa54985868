import { PhoneWebView, type Edges } from '../device/native'
import { byHttps } from '../https'
import { originOf, readMessage, type FromPage, type ToPage } from './messages'
import { accessesOf } from './trust'

/** `failed`: the page could not be loaded. `back`: the user has swiped back on the first page. */
export type FromView = FromPage | { kind: 'load' | 'failed' | 'back' }

export interface NativeView {
  /** Places the view over its box. It is above everything in the app, so it must be hidden while the page is covered. */
  place(visible: boolean): void
  send(message: ToPage): void
  close(): void
}

let lastId = 0

const edgesOf = (box: HTMLElement): Edges => {
  const { left, top, right, bottom } = box.getBoundingClientRect()
  return { left, top, right: innerWidth - right, bottom: innerHeight - bottom }
}

/** Older iPhones refuse addresses with these characters, which browsers don't escape. */
const escapeAddress = (address: string): string => address.replace(/[{}|^`\\]/g, encodeURIComponent)

/** Opens a native web view over `box`. Messages are passed to `onEvent` only from pages of the address's own origin. */
export const openNativeView = (
  address: string,
  box: HTMLElement,
  onEvent: (event: FromView) => void,
): NativeView => {
  const id = String(++lastId)
  const url = escapeAddress(byHttps(address))
  const origin = originOf(url)
  let isOpen = true
  const evaluate = async (script: string): Promise<unknown> => {
    const { json } = await PhoneWebView.run({ id, script })
    return JSON.parse(json || 'null')
  }
  const reportTitle = async (): Promise<void> => {
    const title = await evaluate('document.title')
    if (isOpen) onEvent({ kind: 'title', value: String(title) })
  }

  void PhoneWebView.open({ id, url, origin, trusted: Boolean(accessesOf(url)), ...edgesOf(box) }, (event) => {
    if (!isOpen) return
    if (event.kind !== 'message') onEvent(event)
    else {
      const message = readMessage(JSON.parse(event.data))
      if (message) onEvent(message)
    }
    // Not by the bridge script, which not every page has.
    if (event.kind === 'load') void reportTitle()
  })

  return {
    place: (visible) => void PhoneWebView.place({ id, visible, ...edgesOf(box) }),
    send(message) {
      if (message.kind !== 'call') return
      const [own, name, value, detail] = [origin, message.name, message.value, { webView: message }].map(
        (part) => JSON.stringify(part),
      )
      void evaluate(`location.origin === ${own} && (typeof window[${name}] === 'function' ? window[${name}](${value})
        : dispatchEvent(new CustomEvent('messageFromNative', { detail: ${detail} })))`)
    },
    close() {
      isOpen = false
      void PhoneWebView.close({ id })
    },
  }
}
