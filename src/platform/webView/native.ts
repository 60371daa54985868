import { Capacitor, type PluginListenerHandle } from '@capacitor/core'
import { InAppBrowser, ToolBarType } from '@capgo/inappbrowser'
import { originOf, readMessage, type FromPage, type ToPage } from './messages'

/** The phone has one web view beside the app's own; the latest page that needs it has it. */
let owner: object | undefined

interface Area {
  x: number
  y: number
  width: number
  height: number
}

/** Android places the view by the distance between its middle and the screen's. */
const areaOf = (box: HTMLElement): Area => {
  const { left, top, width, height } = box.getBoundingClientRect()
  const android = Capacitor.getPlatform() === 'android'
  return {
    x: Math.round(android ? left + width / 2 - innerWidth / 2 : left),
    y: Math.round(android ? top + height / 2 - innerHeight / 2 : top),
    width: Math.round(width),
    height: Math.round(height),
  }
}

/** The view lies above everything of the app: when something covers its page, it is made too small to be seen. */
const AWAY: Area = { x: 0, y: 0, width: 1, height: 1 }

/** Android's own error page spells out the address, which may hold the login token. */
const COVER_ERROR_PAGE = `if (location.protocol === 'chrome-error:') {
  document.title = ''
  document.body.style.cssText = 'margin: 0; padding: 35vh 0; color: #999; font: 15px sans-serif; text-align: center'
  document.body.textContent = '网页加载失败，点击重试'
  document.body.onclick = function () { location.reload() }
}`

export interface NativeView {
  place(inFront: boolean): void
  send(message: ToPage): void
  close(): void
}

/** `tell` hears only pages of the address's own origin; `left`: the user has closed the view with the back key. */
export const openNativeView = (
  address: string,
  box: HTMLElement,
  tell: (message: FromPage | { kind: 'load' }) => void,
  left: () => void,
): NativeView => {
  const self = {}
  let current = address
  let closed = false
  const isOwn = () => owner === self && originOf(current) === originOf(address)
  const run = (code: string) => InAppBrowser.executeScript({ code }).catch(() => {})

  const listeners: Promise<PluginListenerHandle>[] = [
    InAppBrowser.addListener('urlChangeEvent', ({ url }) => {
      if (owner === self) current = url
    }),
    InAppBrowser.addListener('browserPageLoaded', () => {
      if (owner !== self) return
      void run(COVER_ERROR_PAGE)
      tell({ kind: 'load' })
      // Pages without the bridge script have a title too.
      void run(
        'window.mobileApp && mobileApp.postMessage({ webView: { kind: "title", value: document.title } })',
      )
    }),
    InAppBrowser.addListener('messageFromWebview', (event) => {
      const message = readMessage(event)
      if (message && (isOwn() || (message.kind === 'title' && owner === self))) tell(message)
    }),
    InAppBrowser.addListener('closeEvent', () => {
      if (owner !== self || closed) return
      owner = undefined
      left()
    }),
  ]

  const open = () => {
    owner = self
    current = address
    void InAppBrowser.openWebView({
      url: address,
      ...areaOf(box),
      toolbarType: ToolBarType.BLANK,
      visibleTitle: false,
      isAnimated: false,
      activeNativeNavigationForWebview: true,
    })
  }
  open()

  return {
    place(inFront) {
      if (inFront && owner !== self) open()
      else if (owner === self)
        void InAppBrowser.updateDimensions(inFront ? areaOf(box) : AWAY).catch(() => {})
    },
    send(message) {
      if (message.kind !== 'call' || !isOwn()) return
      const [name, value] = [message.name, message.value].map((text) => JSON.stringify(text))
      void run(`typeof window[${name}] === 'function' ? window[${name}](${value})
        : dispatchEvent(new CustomEvent('messageFromNative', { detail: { webView: ${JSON.stringify(message)} } }))`)
    },
    close() {
      closed = true
      for (const listener of listeners) void listener.then((handle) => handle.remove())
      if (owner !== self) return
      owner = undefined
      void InAppBrowser.close({ isAnimated: false }).catch(() => {})
    },
  }
}
