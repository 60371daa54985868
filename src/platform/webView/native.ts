import { PhoneWebView, type Edges } from '../device/native'
import { byHttps } from '../https'
import { originOf, readMessage, type FromPage, type ToPage } from './messages'
import { accessesOf } from './trust'

/** `failed`: there is nothing to show. */
export type FromView = FromPage | { kind: 'load' | 'failed' | 'back' }

export interface NativeView {
  /** Moves it over its box again, or out of sight while something covers the page: it lies above all of the app. */
  place(visible: boolean): void
  send(message: ToPage): void
  close(): void
}

let lastId = 0

const edgesOf = (box: HTMLElement): Edges => {
  const { left, top, right, bottom } = box.getBoundingClientRect()
  return { left, top, right: innerWidth - right, bottom: innerHeight - bottom }
}

/** Older iPhones take no address with these characters, which browsers leave as they are. */
const escaped = (address: string): string => address.replace(/[{}|^`\\]/g, encodeURIComponent)

/** The view of an address over its box. `tell` hears messages only from pages of the address's own origin. */
export const openNativeView = (
  address: string,
  box: HTMLElement,
  tell: (event: FromView) => void,
): NativeView => {
  const id = String(++lastId)
  const url = escaped(byHttps(address))
  const origin = originOf(url)
  let isOpen = true
  const run = async (script: string): Promise<unknown> => {
    const { json } = await PhoneWebView.run({ id, script })
    return JSON.parse(json || 'null')
  }
  const tellTitle = async (): Promise<void> => {
    const title = await run('document.title')
    if (isOpen) tell({ kind: 'title', value: String(title) })
  }

  void PhoneWebView.open({ id, url, origin, trusted: Boolean(accessesOf(url)), ...edgesOf(box) }, (event) => {
    if (!isOpen) return
    if (event.kind !== 'message') tell(event)
    else {
      const message = readMessage(JSON.parse(event.data))
      if (message) tell(message)
    }
    // Pages without the bridge script have a title too.
    if (event.kind === 'load') void tellTitle()
  })

  return {
    place: (visible) => void PhoneWebView.place({ id, visible, ...edgesOf(box) }),
    send(message) {
      if (message.kind !== 'call') return
      const [own, name, value, detail] = [origin, message.name, message.value, { webView: message }].map(
        (part) => JSON.stringify(part),
      )
      void run(`location.origin === ${own} && (typeof window[${name}] === 'function' ? window[${name}](${value})
        : dispatchEvent(new CustomEvent('messageFromNative', { detail: ${detail} })))`)
    },
    close() {
      isOpen = false
      void PhoneWebView.close({ id })
    },
  }
}
