/**
 * Script of static/captcha.html, which the app shows in a web view. It opens the captcha service's slide captcha and
 * posts the result to the app.
 */
import { settings } from './settings'

interface Captcha {
  show?(): void
}

interface CaptchaOptions {
  SceneId: string
  prefix: string
  mode: 'popup'
  element: string
  button: string
  slideStyle: { width: number; height: number }
  success(result: unknown): void
  fail(error: unknown): void
  onClose(): void
  getInstance(instance: Captcha): void
}

interface Message {
  action: 'captchaSuccess' | 'captchaError' | 'captchaClose'
  data?: unknown
}

declare global {
  interface Window {
    /** Read by the service's script when it loads. */
    AliyunCaptchaConfig?: { region: string; prefix: string }
    initAliyunCaptcha?: (options: CaptchaOptions) => void
    webViewBridge?: {
      canPost(callback: (can: boolean) => void): void
      postMessage(message: { data: Message }): void
    }
  }
}

const DELAY_WITHOUT_APP_MS = 500
/** Before showing the captcha that the address asks for. */
const DELAY_BY_ADDRESS_MS = 500
/** Before showing the captcha that has just been created. */
const DELAY_AFTER_CREATION_MS = 300

let captcha: Captcha | undefined

function post(message: Message): void {
  const bridge = window.webViewBridge
  bridge?.canPost((can) => {
    if (!can) return
    try {
      bridge.postMessage({ data: message })
    } catch {
      // The app has closed the web view.
    }
  })
}

function showCaptcha(): void {
  if (captcha?.show) captcha.show()
  else document.getElementById('captcha-button')?.click()
}

function initCaptcha(): void {
  try {
    window.initAliyunCaptcha!({
      SceneId: settings.captchaScene,
      prefix: settings.captchaPrefix,
      mode: 'popup',
      element: '#captcha-element',
      button: '#captcha-button',
      slideStyle: { width: 320, height: 40 },
      success: (data) => post({ action: 'captchaSuccess', data }),
      fail: (data) => post({ action: 'captchaError', data }),
      onClose: () => post({ action: 'captchaClose' }),
      getInstance(instance) {
        captcha = instance
        setTimeout(showCaptcha, DELAY_AFTER_CREATION_MS)
      },
    })
  } catch (error) {
    console.error('captcha:', error)
  }
}

function checkUrlParams(): void {
  const action = new URLSearchParams(location.search).get('action')
  if (action === 'showCaptcha') setTimeout(showCaptcha, DELAY_BY_ADDRESS_MS)
}

/** Resolves even if the script can't be loaded. The functions that are then missing fail when they are called. */
const loadScript = (src: string, parent: HTMLElement): Promise<void> =>
  new Promise((resolve) => {
    const script = document.createElement('script')
    script.src = src
    script.onload = () => resolve()
    script.onerror = () => {
      console.error('captcha: no script at', src)
      resolve()
    }
    parent.append(script)
  })

async function start(): Promise<void> {
  window.AliyunCaptchaConfig = { region: 'cn', prefix: settings.captchaPrefix }
  await loadScript(settings.captchaSdkUrl, document.head)
  document.addEventListener('WebViewBridgeReady', initCaptcha, { once: true })
  await loadScript(settings.webBridgeUrl, document.body)
  // Outside of the app the captcha is shown all the same, but its result goes nowhere.
  if (window.webViewBridge) window.webViewBridge.canPost((can) => can || initCaptcha())
  else setTimeout(initCaptcha, DELAY_WITHOUT_APP_MS)
  checkUrlParams()
}

void start()
