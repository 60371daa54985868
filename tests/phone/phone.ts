import { readFileSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import type { Page } from '@playwright/test'
import { expect, test as base } from '../fixtures'
import { nativePlugins, type System } from './nativeMethods'

/** The app's origin on an Android phone. Also used for iOS, whose `capacitor://localhost` doesn't work in Chromium. */
const ORIGIN = 'https://localhost'
/**
 * Used for iOS too. The script takes its platform from the channel that `bridgeScript` sets up.
 */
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

/** The error of a native method. */
class NativeError extends Error {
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

/** Simulates the native side of a phone. It has the same plugins and methods as the packages' native sources. */
export class Phone {
  /** All calls of the app, as "Plugin.method" and options. */
  readonly calls: [name: string, options: Record<string, unknown>][] = []
  /** Calls that are not simulated here, or failed unexpectedly. A test with any of them fails. */
  readonly errors: string[] = []
  readonly preferences = new Map([['storageKey__Tolvo_privacyAgreed', 'true']])
  readonly secrets = new Map<string, string>()
  /** Files by their native addresses. */
  readonly files = new Map<string, Buffer>()
  readonly album: { size: number; isVideo: boolean; album: string }[] = []
  readonly permissions: Record<string, Permission>
  /** Whether the user grants a permission when the system asks. */
  grantsPermissions = true
  /** The result code of the payment app. '' if the user returns without one. */
  payment = '9000'

  /** Files on other servers, by their addresses. */
  readonly remoteFiles = new Map<string, Buffer<ArrayBuffer>>()
  /** Addresses of the open native web views, by their ids. */
  readonly webPages = new Map<string, string>()

  /**
   * Addresses made by `mkdir`. Files are kept apart in `files`, so a folder exists here only if
   * the app created it.
   */
  private readonly folders = new Set<string>()
  /**
   * Callback ids by "Plugin.event", such as "App.backButton". A set, since several listeners can
   * wait for the same event.
   */
  private readonly listeners = new Map<string, Set<string>>()
  private readonly plugins

  constructor(
    readonly system: System,
    private readonly page: Page,
    /** Address of the stand-in server. */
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

  /** Call before the app is loaded. */
  async install(): Promise<void> {
    // The exposed function is the only way from the page to this class, and it stays in place when
    // the page reloads.
    await this.page.exposeFunction('callPhone', (call: Call) => this.onCall(call))
    await this.page.addInitScript({ content: this.bridgeScript() })
    await this.page.route(`${ORIGIN}/**`, async (route) => {
      const url = route.request().url()
      const file = this.files.get(url.replace(`${ORIGIN}/_capacitor_file_`, 'file://'))
      if (file) return route.fulfill({ body: file })
      // The server gets the request under its own address, while the page still sees a reply from
      // the app's origin.
      await route.fulfill({ response: await route.fetch({ url: this.toServer(url) }) })
    })
  }

  /** Stores values as an earlier start of the app would have done. */
  async store(values: Promise<Record<string, string>>): Promise<void> {
    // The values may contain the server's address, which the app would know only as its own
    // origin.
    for (const [key, text] of Object.entries(await values)) this.preferences.set(key, this.toApp(text))
  }

  /** Sends an event to the app's listeners. */
  async emit(plugin: string, event: string, data: object = {}): Promise<void> {
    // Without listeners nothing is sent and no error is raised, so a test must let the app
    // register its listener first.
    for (const callbackId of this.listeners.get(`${plugin}.${event}`) ?? [])
      await this.send({ callbackId, success: true, data })
  }

  optionsOf(name: string): Record<string, unknown>[] {
    return this.calls.flatMap(([called, options]) => (called === name ? [options] : []))
  }

  /** The script that the system runs before those of the page. */
  private bridgeScript(): string {
    // A call without a result, such as `addListener`, resolves to undefined and sends nothing back
    // to the bridge.
    const post = `(call) => callPhone(call).then((result) => result && fromPhone(result))`
    const channels = {
      android: `window.androidBridge = { postMessage: (text) => (${post})(JSON.parse(text)) }
        window.fromPhone = (result) => androidBridge.onmessage({ data: JSON.stringify(result) })`,
      // On iOS the bridge reads its settings with `prompt`. All are off.
      ios: `window.prompt = () => 'false'
        window.webkit = { messageHandlers: { bridge: { postMessage: ${post} } } }
        window.fromPhone = (result) => Capacitor.fromNative(result)`,
    }
    // Refused methods stay in the headers: the app sees them as present and learns only from the
    // failed call that they aren't supported.
    const headers = this.plugins.map(({ name, methods }) => ({ name, methods }))
    // Playwright runs the script in every frame, so the check keeps the bridge out of embedded
    // ones. The channel must come before Capacitor's script, which looks for it to find out its
    // platform.
    return `if (window === top) {
      window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} }
      window.WEBVIEW_SERVER_URL = '${ORIGIN}'
      ${channels[this.system]}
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

  /**
   * Handles one call from the bridge. A returned result answers the call at once; undefined means
   * that no answer is sent, either because none is due or because events follow through `send`.
   */
  private async onCall({ callbackId, pluginId, methodName, options }: Call): Promise<Result | undefined> {
    const name = `${pluginId}.${methodName}`
    const eventListeners = `${pluginId}.${String(options.eventName)}`
    // Listener calls return before `calls` is filled, so `optionsOf` doesn't show them.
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
      if (plugin?.refused.includes(methodName)) throw new NativeError('not implemented', 'UNIMPLEMENTED')
      const methods: Record<string, ((options: never) => unknown) | undefined> = this.methods
      // An unknown method is noted but still gets a successful, empty reply, so the app goes on
      // and the test fails at its end with the full list.
      if (!methods[name]) this.errors.push(name)
      // The callback id is added to the options so that a method can send events later, as
      // 'PhoneWebView.open' does. Methods that return nothing reply with an empty object.
      const data = (await methods[name]?.({ ...options, callbackId } as never)) ?? {}
      const sendsEvents = plugin?.methods.some((one) => one.name === methodName && one.rtype === 'callback')
      return sendsEvents ? undefined : { callbackId, success: true, data }
    } catch (error) {
      const { message, code, data } = error as NativeError
      // A `NativeError` is a simulated failure that the app should handle. Anything else is a
      // mistake in the simulation and fails the test, though the app gets an error reply in both
      // cases.
      if (!(error instanceof NativeError)) this.errors.push(`${name}: ${message}`)
      return { callbackId, success: false, error: { message, code, data } }
    }
  }

  /** Replaces the app's origin with the address of the stand-in server. */
  private toServer(url: string): string {
    return url.replace(ORIGIN, this.address)
  }

  /** The reverse, for addresses in replies. */
  private toApp(text: string): string {
    // Replaces every occurrence, since one reply can hold many addresses.
    return text.replaceAll(this.address, ORIGIN)
  }

  private async fetch(url: string, init?: RequestInit): Promise<Response> {
    // Checks the address the app used, before `toServer` changes it and before `remoteFiles` is
    // searched, so an http address fails even if a file is stored for it.
    if (!url.startsWith('https:')) throw new NativeError(`${url} is no https address`, 'IOException')
    const file = this.remoteFiles.get(url)
    if (file) return new Response(file)
    try {
      // This is the global `fetch`, not the method. It throws if no reply arrives; a reply with an
      // error status is returned like any other.
      return await fetch(this.toServer(url), init)
    } catch (error) {
      throw new NativeError(
        (error as Error).message,
        this.system === 'android' ? 'ConnectException' : 'NSURLErrorDomain',
      )
    }
  }

  private async request({ url, method, headers, data, dataType, responseType }: HttpOptions) {
    const content = dataType === 'formData' ? formOf(data as FormEntry[]) : (data as string | undefined)
    // For form data the app's content type is left out, because `fetch` has to write its own with
    // the boundary it puts between the parts.
    const own = Object.entries(headers ?? {}).filter(
      ([name]) => dataType !== 'formData' || name !== 'Content-Type',
    )
    const response = await this.fetch(url, { method, headers: own, body: content })
    const isJson = response.headers.get('content-type')?.includes('json')
    const bytes = Buffer.from(await response.arrayBuffer())
    // A binary reply travels as base64, in which addresses can't be replaced. Only text gets the
    // app's origin.
    const text = responseType === 'blob' ? bytes.toString('base64') : this.toApp(bytes.toString())
    // JSON is parsed here because the app expects data, not text. Invalid JSON throws an ordinary
    // error, which `onCall` adds to `errors`.
    return {
      status: response.status,
      headers: Object.fromEntries(response.headers),
      data: isJson ? (JSON.parse(text) as unknown) : text,
    }
  }

  private async download({ url, path }: { url: string; path: string }) {
    // Checked before the request, so a missing folder fails without any download.
    this.checkFolderOf(path)
    const response = await this.fetch(url)
    if (!response.ok)
      throw new NativeError(`HTTP ${response.status}`, 'HTTP', { httpStatus: response.status })
    const file = Buffer.from(await response.arrayBuffer())
    this.files.set(path, file)
    const [bytes, contentLength] = [file.length, file.length]
    const progress = { url, bytes, contentLength, lengthComputable: true }
    // The one progress event reports the full size and is awaited, so the app receives it before
    // the reply to the download.
    await this.emit(this.system === 'android' ? 'PhoneDevice' : 'FileTransfer', 'progress', progress)
    return { path }
  }

  private requestPermissions({ permissions }: { permissions: string[] }) {
    for (const name of permissions) {
      // A decided permission keeps its state. With `grantsPermissions` off, Android goes from
      // 'prompt' to 'prompt-with-rationale' to 'denied', and iOS straight to 'denied'.
      const before = this.permissions[name]
      if (before === 'granted' || before === 'denied') continue
      // Android asks a second time after a refusal, iOS doesn't.
      const refused = this.system === 'android' && before === 'prompt' ? 'prompt-with-rationale' : 'denied'
      this.permissions[name] = this.grantsPermissions ? 'granted' : refused
    }
    return this.permissions
  }

  private checkFolderOf(uri: string): void {
    const folder = uri.slice(0, uri.lastIndexOf('/'))
    if (folder.split('/').length > 5 && !this.folders.has(folder))
      throw new NativeError('Missing parent directory', 'OS-PLUG-FILE-0011')
  }

  private write({ data, recursive, ...place }: Place & { data: string; recursive?: boolean }) {
    const uri = uriOf(place)
    if (!recursive) this.checkFolderOf(uri)
    // Each piece of base64 is decoded by itself and its bytes are added, so a large file can
    // arrive in several calls. The first starts from an empty buffer.
    this.files.set(uri, Buffer.concat([this.files.get(uri) ?? Buffer.alloc(0), Buffer.from(data, 'base64')]))
    return { uri }
  }

  private saveToAlbum({ path, isVideo, album }: { path: string; isVideo: boolean; album: string }): void {
    const file = this.files.get(path)
    if (!file) throw new NativeError('No such file', 'FileNotFoundException')
    if (this.permissions['photos-write'] !== 'granted') throw new NativeError('Not saved')
    this.album.push({ size: file.length, isVideo, album })
  }

  private async pay({ orderInfo }: { orderInfo: string }) {
    // The payment service reports each payment to the platform server.
    const notify = new URLSearchParams(orderInfo).get('notify_url')
    // The server is told before the app gets its reply, so the balance can already be right when
    // the app asks for it.
    if (this.payment === '9000' && notify) await fetch(this.toServer(notify))
    if (this.payment) return { code: this.payment }
    // Reached only with an empty `payment`. The pause stands for the time until the app gives up
    // waiting for a result.
    await wait(1000)
    return { code: '6004' }
  }

  /**
   * The keys must match the plugin and method names the app calls. The functions read the fields
   * at each call, so a test can change the phone's state halfway.
   */
  private readonly methods = {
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
      // The remaining options serve as the request's settings, and the body goes out as given,
      // without the form handling of `request`.
      const response = await this.fetch(options.url, { ...options, body })
      return { status: response.status, headers: {}, body: this.toApp(await response.text()) }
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
      // `delete` returns false if the folder was never created, so it removes the folder and
      // checks for it in one step.
      if (!this.folders.delete(uriOf(place))) throw new NativeError('No such directory', 'OS-PLUG-FILE-0008')
    },
    'Filesystem.readdir': () => {
      // Fails in every case, even for folders made with `mkdir`, so the app never finds contents
      // to list.
      throw new NativeError('No such directory', 'OS-PLUG-FILE-0008')
    },
    'Filesystem.deleteFile': (place: Place) => {
      if (!this.files.delete(uriOf(place))) throw new NativeError('No such file', 'OS-PLUG-FILE-0008')
    },
    'FileOpener.open': ({ filePath }: { filePath: string }) => {
      // The path has to be the complete native address, as returned by 'Filesystem.getUri',
      // because `files` is searched by it.
      if (!this.files.has(filePath)) throw new NativeError('File not found', '9')
    },
    'PhoneWebView.open': async ({ id, url, callbackId }: { id: string; url: string; callbackId: string }) => {
      // The page is listed at once, before the app hears through its callback that it has loaded.
      this.webPages.set(id, url)
      // Later, since loading a page takes time.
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

/**
 * Builds a real form from the list that the bridge can carry. Text entries need only key and
 * value; files are decoded from base64 and keep their type and name.
 */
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
  // Playwright sets a fixture up only for tests that ask for it, so a test must name `phone` to
  // get the bridge. It is installed before the test body can load a page.
  phone: async ({ page, server, system }, use) => {
    const phone = new Phone(system, page, server.address)
    await phone.install()
    await use(phone)
    // Requests may still be under way when the test ends. Their handlers are removed and late
    // errors ignored, so that they don't fail a finished test.
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    expect(phone.errors, 'calls that are not simulated').toEqual([])
  },
})
