/**
 * The page static/captcha.html: the captcha service's slide captcha, alone in a web view. What comes of it is posted to
 * the page of the app that shows it.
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
      canPost(answer: (can: boolean) => void): void
      postMessage(message: { data: Message }): void
    }
  }
}

const WITHOUT_APP_MS = 500
const ASKED_MS = 500
const READY_MS = 300

let captcha: Captcha | undefined

function post(message: Message): void {
  const bridge = window.webViewBridge
  bridge?.canPost((can) => {
    if (!can) return
    try {
      bridge.postMessage({ data: message })
    } catch {
      // The app has gone: nobody is left to tell.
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
        setTimeout(showCaptcha, READY_MS)
      },
    })
  } catch (fault) {
    console.error('captcha:', fault)
  }
}

function checkUrlParams(): void {
  const action = new URLSearchParams(location.search).get('action')
  if (action === 'showCaptcha') setTimeout(showCaptcha, ASKED_MS)
}

/** Settles in any case: what is missing shows when it is used. */
const loadScript = (src: string, place: HTMLElement): Promise<void> =>
  new Promise((resolve) => {
    const script = document.createElement('script')
    script.src = src
    script.onload = () => resolve()
    script.onerror = () => {
      console.error('captcha: no script at', src)
      resolve()
    }
    place.append(script)
  })

async function start(): Promise<void> {
  window.AliyunCaptchaConfig = { region: 'cn', prefix: settings.captchaPrefix }
  await loadScript(settings.captchaSdkUrl, document.head)
  document.addEventListener('WebViewBridgeReady', initCaptcha, { once: true })
  await loadScript(settings.webBridgeUrl, document.body)
  // Outside the app the captcha works too; nobody hears of it.
  if (window.webViewBridge) window.webViewBridge.canPost((can) => can || initCaptcha())
  else setTimeout(initCaptcha, WITHOUT_APP_MS)
  checkUrlParams()
}

void start()
