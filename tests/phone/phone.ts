import { readFileSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import type { Page } from '@playwright/test'
import { expect, test as base } from '../fixtures'
import { nativePlugins, type System } from './nativeMethods'

/** Where the app's pages lie on an Android phone. A browser knows no address like an iPhone's. */
const ORIGIN = 'https://localhost'
const BRIDGE = '@capacitor/android/capacitor/src/main/assets/native-bridge.js'

interface Call {
  callbackId: string
  pluginId: string
  methodName: string
  options: Record<string, unknown>
}
interface Result {
  callbackId: string
  success: boolean
  data?: unknown
  error?: { message: string; code?: string; data?: unknown }
}

/** How a native method fails. */
class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string,
    readonly data?: unknown,
  ) {
    super(message)
  }
}

interface HttpOptions {
  url: string
  method?: string
  headers?: Record<string, string>
  data?: unknown
  dataType?: string
  responseType?: string
}
interface Place {
  directory: string
  path: string
}
type Permission = 'granted' | 'prompt' | 'prompt-with-rationale' | 'denied'

/** The native side of a phone, as the app's pages find it. It offers what the sources do, and answers as they do. */
export class Phone {
  /** Whatever the app has called, as "Plugin.method", with the options. */
  readonly calls: [name: string, options: Record<string, unknown>][] = []
  /** Calls for which this phone has no answer. A journey must not end with any. */
  readonly faults: string[] = []
  readonly preferences = new Map([['storageKey__Tolvo_privacyAgreed', 'true']])
  readonly secrets = new Map<string, string>()
  /** By their native addresses. */
  readonly files = new Map<string, Buffer>()
  readonly album: { size: number; isVideo: boolean; album: string }[] = []
  readonly permissions: Record<string, Permission>
  /** What the user does when the system asks for a permission. */
  allows = true
  /** What the payment app tells; without it the user comes back by himself. */
  payment = '9000'

  /** Files of other servers, by their addresses. */
  readonly elsewhere = new Map<string, Buffer<ArrayBuffer>>()
  /** The web pages that lie over the app, by their ids. */
  readonly webPages = new Map<string, string>()

  private readonly folders = new Set<string>()
  private readonly listeners = new Map<string, Set<string>>()
  private readonly plugins

  constructor(
    readonly system: System,
    private readonly page: Page,
    /** Of the platform server. */
    private readonly address: string,
  ) {
    this.plugins = nativePlugins(system)
    const isAndroid = system === 'android'
    this.permissions = {
      camera: 'prompt',
      microphone: 'prompt',
      location: 'prompt',
      'photos-read': 'prompt',
      'photos-write': isAndroid ? 'granted' : 'prompt',
      phone: isAndroid ? 'prompt' : 'granted',
    }
  }

  /** Before the app is first loaded. */
  async takeOver(): Promise<void> {
    await this.page.exposeFunction('callPhone', (call: Call) => this.answer(call))
    await this.page.addInitScript({ content: this.bridgeScript() })
    await this.page.route(`${ORIGIN}/**`, async (route) => {
      const url = route.request().url()
      const file = this.files.get(url.replace(`${ORIGIN}/_capacitor_file_`, 'file://'))
      if (file) return route.fulfill({ body: file })
      await route.fulfill({ response: await route.fetch({ url: this.reachable(url) }) })
    })
  }

  /** What earlier runs of the app have kept. */
  async keep(kept: Promise<Record<string, string>>): Promise<void> {
    for (const [key, text] of Object.entries(await kept)) this.preferences.set(key, this.published(text))
  }

  /** Tells the app of an event. */
  async tell(plugin: string, event: string, data: object = {}): Promise<void> {
    for (const callbackId of this.listeners.get(`${plugin}.${event}`) ?? [])
      await this.send({ callbackId, success: true, data })
  }

  optionsOf(name: string): Record<string, unknown>[] {
    return this.calls.flatMap(([called, options]) => (called === name ? [options] : []))
  }

  /** What the system runs before the pages' own scripts. */
  private bridgeScript(): string {
    const post = `(call) => callPhone(call).then((result) => result && fromPhone(result))`
    const doors = {
      android: `window.androidBridge = { postMessage: (text) => (${post})(JSON.parse(text)) }
        window.fromPhone = (result) => androidBridge.onmessage({ data: JSON.stringify(result) })`,
      // The bridge asks so for settings that are off.
      ios: `window.prompt = () => 'false'
        window.webkit = { messageHandlers: { bridge: { postMessage: ${post} } } }
        window.fromPhone = (result) => Capacitor.fromNative(result)`,
    }
    const headers = this.plugins.map(({ name, methods }) => ({ name, methods }))
    return `if (window === top) {
      window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} }
      window.WEBVIEW_SERVER_URL = '${ORIGIN}'
      ${doors[this.system]}
      ${readFileSync(`node_modules/${BRIDGE}`, 'utf8')}
      window.Capacitor.PluginHeaders = ${JSON.stringify(headers)}
    }`
  }

  private async send(result: Result): Promise<void> {
    await this.page.evaluate(
      (message) => (window as unknown as { fromPhone(result: Result): void }).fromPhone(message),
      result,
    )
  }

  private async answer({ callbackId, pluginId, methodName, options }: Call): Promise<Result | undefined> {
    const name = `${pluginId}.${methodName}`
    const eventListeners = `${pluginId}.${String(options.eventName)}`
    if (methodName === 'addListener') {
      const ids = this.listeners.get(eventListeners) ?? new Set()
      this.listeners.set(eventListeners, ids.add(callbackId))
      return
    }
    if (methodName === 'removeListener') {
      this.listeners.get(eventListeners)?.delete(String(options.callbackId))
      return
    }
    this.calls.push([name, options])
    try {
      const plugin = this.plugins.find((one) => one.name === pluginId)
      if (plugin?.refused.includes(methodName)) throw new Refusal('not implemented', 'UNIMPLEMENTED')
      const answers: Record<string, ((options: never) => unknown) | undefined> = this.answers
      if (!answers[name]) this.faults.push(name)
      const data = (await answers[name]?.({ ...options, callbackId } as never)) ?? {}
      const isTeller = plugin?.methods.some((one) => one.name === methodName && one.rtype === 'callback')
      return isTeller ? undefined : { callbackId, success: true, data }
    } catch (error) {
      const { message, code, data } = error as Refusal
      if (!(error instanceof Refusal)) this.faults.push(`${name}: ${message}`)
      return { callbackId, success: false, error: { message, code, data } }
    }
  }

  /** Where this machine has what the app finds under an address of its own origin. */
  private reachable(url: string): string {
    return url.replace(ORIGIN, this.address)
  }

  /** The other way round, for the addresses that the server tells. */
  private published(text: string): string {
    return text.replaceAll(this.address, ORIGIN)
  }

  private async fetch(url: string, init?: RequestInit): Promise<Response> {
    if (!url.startsWith('https:')) throw new Refusal(`${url} is no https address`, 'IOException')
    const file = this.elsewhere.get(url)
    if (file) return new Response(file)
    try {
      return await fetch(this.reachable(url), init)
    } catch (error) {
      throw new Refusal(
        (error as Error).message,
        this.system === 'android' ? 'ConnectException' : 'NSURLErrorDomain',
      )
    }
  }

  private async request({ url, method, headers, data, dataType, responseType }: HttpOptions) {
    const content = dataType === 'formData' ? formOf(data as FormEntry[]) : (data as string | undefined)
    const own = Object.entries(headers ?? {}).filter(
      ([name]) => dataType !== 'formData' || name !== 'Content-Type',
    )
    const response = await this.fetch(url, { method, headers: own, body: content })
    const isJson = response.headers.get('content-type')?.includes('json')
    const bytes = Buffer.from(await response.arrayBuffer())
    const text = responseType === 'blob' ? bytes.toString('base64') : this.published(bytes.toString())
    return {
      status: response.status,
      headers: Object.fromEntries(response.headers),
      data: isJson ? (JSON.parse(text) as unknown) : text,
    }
  }

  private async download({ url, path }: { url: string; path: string }) {
    this.checkFolderOf(path)
    const response = await this.fetch(url)
    if (!response.ok) throw new Refusal(`HTTP ${response.status}`, 'HTTP', { httpStatus: response.status })
    const file = Buffer.from(await response.arrayBuffer())
    this.files.set(path, file)
    const [bytes, contentLength] = [file.length, file.length]
    const progress = { url, bytes, contentLength, lengthComputable: true }
    await this.tell(this.system === 'android' ? 'PhoneDevice' : 'FileTransfer', 'progress', progress)
    return { path }
  }

  private requestPermissions({ permissions }: { permissions: string[] }) {
    for (const name of permissions) {
      const before = this.permissions[name]
      if (before === 'granted' || before === 'denied') continue
      // Android asks a second time, an iPhone never.
      const refused = this.system === 'android' && before === 'prompt' ? 'prompt-with-rationale' : 'denied'
      this.permissions[name] = this.allows ? 'granted' : refused
    }
    return this.permissions
  }

  private checkFolderOf(uri: string): void {
    const folder = uri.slice(0, uri.lastIndexOf('/'))
    if (folder.split('/').length > 5 && !this.folders.has(folder))
      throw new Refusal('Missing parent directory', 'OS-PLUG-FILE-0011')
  }

  private write({ data, recursive, ...place }: Place & { data: string; recursive?: boolean }) {
    const uri = uriOf(place)
    if (!recursive) this.checkFolderOf(uri)
    this.files.set(uri, Buffer.concat([this.files.get(uri) ?? Buffer.alloc(0), Buffer.from(data, 'base64')]))
    return { uri }
  }

  private saveToAlbum({ path, isVideo, album }: { path: string; isVideo: boolean; album: string }): void {
    const file = this.files.get(path)
    if (!file) throw new Refusal('No such file', 'FileNotFoundException')
    if (this.permissions['photos-write'] !== 'granted') throw new Refusal('Not saved')
    this.album.push({ size: file.length, isVideo, album })
  }

  private async pay({ orderInfo }: { orderInfo: string }) {
    // The payment service tells the platform server of every payment.
    const notify = new URLSearchParams(orderInfo).get('notify_url')
    if (this.payment === '9000' && notify) await fetch(this.reachable(notify))
    if (this.payment) return { code: this.payment }
    await wait(1000)
    return { code: '6004' }
  }

  private readonly answers = {
    'Preferences.keys': () => ({ keys: [...this.preferences.keys()] }),
    'Preferences.get': ({ key }: { key: string }) => ({ value: this.preferences.get(key) ?? null }),
    'Preferences.set': ({ key, value }: { key: string; value: string }) =>
      void this.preferences.set(key, value),
    'Preferences.remove': ({ key }: { key: string }) => void this.preferences.delete(key),
    'SecureStorage.internalGetItem': ({ prefixedKey }: { prefixedKey: string }) => ({
      data: this.secrets.get(prefixedKey) ?? null,
    }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }: { prefixedKey: string; data: string }) =>
      void this.secrets.set(prefixedKey, data),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }: { prefixedKey: string }) => ({
      success: this.secrets.delete(prefixedKey),
    }),
    'Device.getInfo': () => ({ manufacturer: this.system === 'android' ? 'HUAWEI' : 'Apple' }),
    'App.getInfo': () => ({ id: 'com.example.market' }),
    'App.exitApp': () => {},
    'SplashScreen.hide': () => {},
    'SafeArea.setSystemBarsStyle': () => {},
    'Network.getStatus': () => ({ connected: true, connectionType: 'wifi' }),
    'NativeSettings.open': () => ({ status: true }),
    'CapacitorHttp.request': (options: HttpOptions) => this.request(options),
    'CapacitorHttp.get': (options: HttpOptions) => this.request({ ...options, method: 'GET' }),
    'PhoneDevice.sendOnce': async ({ body, ...options }: HttpOptions & { body: string }) => {
      const response = await this.fetch(options.url, { ...options, body })
      return { status: response.status, headers: {}, body: this.published(await response.text()) }
    },
    'PhoneDevice.checkPermissions': () => this.permissions,
    'PhoneDevice.requestPermissions': (options: { permissions: string[] }) =>
      this.requestPermissions(options),
    'PhoneDevice.downloadFile': (options: { url: string; path: string }) => this.download(options),
    'FileTransfer.downloadFile': (options: { url: string; path: string }) => this.download(options),
    'PhoneDevice.saveToAlbum': (options: { path: string; isVideo: boolean; album: string }) =>
      this.saveToAlbum(options),
    'PhonePay.pay': (options: { orderInfo: string }) => this.pay(options),
    'Filesystem.getUri': (place: Place) => ({ uri: uriOf(place) }),
    'Filesystem.appendFile': (options: Place & { data: string }) => this.write(options),
    'Filesystem.writeFile': (options: Place & { data: string }) => this.write(options),
    'Filesystem.mkdir': (place: Place) => void this.folders.add(uriOf(place)),
    'Filesystem.rmdir': (place: Place) => {
      if (!this.folders.delete(uriOf(place))) throw new Refusal('No such directory', 'OS-PLUG-FILE-0008')
    },
    'Filesystem.readdir': () => {
      throw new Refusal('No such directory', 'OS-PLUG-FILE-0008')
    },
    'Filesystem.deleteFile': (place: Place) => {
      if (!this.files.delete(uriOf(place))) throw new Refusal('No such file', 'OS-PLUG-FILE-0008')
    },
    'FileOpener.open': ({ filePath }: { filePath: string }) => {
      if (!this.files.has(filePath)) throw new Refusal('File not found', '9')
    },
    'PhoneWebView.open': async ({ id, url, callbackId }: { id: string; url: string; callbackId: string }) => {
      this.webPages.set(id, url)
      // After the call, as a page takes its time.
      setTimeout(() => void this.send({ callbackId, success: true, data: { kind: 'load' } }), 50)
    },
    'PhoneWebView.place': () => {},
    'PhoneWebView.run': ({ script }: { script: string }) => ({
      json: script === 'document.title' ? '"Title of the web page"' : 'null',
    }),
    'PhoneWebView.close': ({ id }: { id: string }) => void this.webPages.delete(id),
    'PhoneWebView.closeAll': () => this.webPages.clear(),
    'WebView.getServerBasePath': () => ({ path: 'public' }),
    'WebView.setServerBasePath': () => {},
    'WebView.persistServerBasePath': () => {},
  }
}

const uriOf = ({ directory, path }: Place): string => `file:///data/${directory}/${path}`

interface FormEntry {
  type: 'string' | 'base64File'
  key: string
  value: string
  contentType: string
  fileName: string
}

function formOf(entries: FormEntry[]): FormData {
  const form = new FormData()
  for (const { type, key, value, contentType, fileName } of entries)
    if (type === 'string') form.append(key, value)
    else form.append(key, new Blob([Buffer.from(value, 'base64')], { type: contentType }), fileName)
  return form
}

export const test = base.extend<{ system: System; phone: Phone }>({
  system: ['android', { option: true }],
  baseURL: ORIGIN,
  phone: async ({ page, server, system }, use) => {
    const phone = new Phone(system, page, server.address)
    await phone.takeOver()
    await use(phone)
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    expect(phone.faults, 'calls that the phone has no answer for').toEqual([])
  },
})
