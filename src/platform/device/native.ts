import { registerPlugin } from '@capacitor/core'
import type { FileTransferPlugin } from '@capacitor/file-transfer'
import type { DevicePermission } from './permissions'
import type { ShareRecord } from './share'
import type { HttpReply } from './transport'

interface NativeRequest {
  url: string
  headers: Record<string, string>
  timeout: number
}

type States = Partial<Record<DevicePermission, string>>

/** `downloadFile` and `addListener` exist on Android only, and work as in the common plugin. */
interface Device extends Pick<FileTransferPlugin, 'downloadFile' | 'addListener'> {
  checkPermissions(): Promise<States>
  requestPermissions(options: { permissions: DevicePermission[] }): Promise<States>
  /** Sends the file as the body of a POST request. */
  sendFile(options: NativeRequest & { path: string }): Promise<HttpReply>
  /** Sends a request that the system must not repeat. On Android only, as iPhones never repeat a POST by themselves. */
  sendOnce(options: NativeRequest & { method: string; body: string }): Promise<HttpReply>
  saveToAlbum(options: { path: string; isVideo: boolean; album: string }): Promise<void>
}

/** The app's own plugins. Their native code is in phone/device and phone/pay. */
export const PhoneDevice = registerPlugin<Device>('PhoneDevice')

/** Distances of a web view from the edges of the app's page, in px. */
export interface Edges {
  left: number
  top: number
  right: number
  bottom: number
}

export type WebViewEvent =
  | { kind: 'load' }
  /** On iPhones: the user has swiped back on the first web page of the view. */
  | { kind: 'back' }
  /** The page could not be loaded, and the view has hidden itself. */
  | { kind: 'failed' }
  /** A text that a page of the view's origin has posted by `window.mobileApp`. */
  | { kind: 'message'; data: string }

/** Web views above the app's page. The caller chooses their ids. */
export const PhoneWebView = registerPlugin<{
  /** Calls `onEvent` until the view is closed. */
  open(
    options: {
      id: string
      url: string
      /** Only pages of this origin may post messages. */
      origin: string
      /** Whether pages of that origin may use the camera and the microphone. */
      trusted: boolean
    } & Edges,
    onEvent: (event: WebViewEvent) => void,
  ): Promise<string>
  place(options: { id: string; visible: boolean } & Edges): Promise<void>
  /** Evaluates a script. Resolves with its value as JSON, or with an empty text. */
  run(options: { id: string; script: string }): Promise<{ json: string }>
  close(options: { id: string }): Promise<void>
  /** Also closes views that were opened before the app's page was reloaded. */
  closeAll(): Promise<void>
}>('PhoneWebView')

export const PhonePay = registerPlugin<{
  /** Resolves with Alipay's result code, whatever it is. */
  pay(options: { orderInfo: string }): Promise<{ code: string }>
}>('PhonePay')

/** Not included: a deployment must add it, since it needs a registration as a WeChat merchant. */
export const PhoneWechatPay = registerPlugin<{
  /** Resolves with WeChat's result code: 0 for paid, -2 for cancelled, anything else for failed. */
  pay(options: { orderInfo: string; appId: string }): Promise<{ code: number; message?: string }>
}>('PhoneWechatPay')

/** Not included: a deployment can add it once it is registered with WeChat and QQ. */
export const PhoneShare = registerPlugin<{
  share(record: ShareRecord & { appId: string }): Promise<void>
}>('PhoneShare')
