import { registerPlugin } from '@capacitor/core'
import type { FileTransferPlugin } from '@capacitor/file-transfer'
import type { DevicePermission } from './permissions'
import type { ShareRecord } from './share'
import type { HttpReply } from './transport'

interface Sending {
  url: string
  headers: Record<string, string>
  timeout: number
}

type States = Partial<Record<DevicePermission, string>>

/** Downloads go through it on Android only, in the way of the common plugin. */
interface Device extends Pick<FileTransferPlugin, 'downloadFile' | 'addListener'> {
  checkPermissions(): Promise<States>
  requestPermissions(options: { permissions: DevicePermission[] }): Promise<States>
  /** Posts the file as the body of a request. */
  sendFile(options: Sending & { path: string }): Promise<HttpReply>
  /** On Android only: an iPhone repeats no POST by itself. */
  sendOnce(options: Sending & { method: string; body: string }): Promise<HttpReply>
  saveToAlbum(options: { path: string; isVideo: boolean; album: string }): Promise<void>
}

/** The native parts that the app brings itself: their code lies in phone/device and phone/pay. */
export const PhoneDevice = registerPlugin<Device>('PhoneDevice')

/** Of a web view, from the edges of the app's own page. */
export interface Edges {
  left: number
  top: number
  right: number
  bottom: number
}

export type WebViewEvent =
  | { kind: 'load' }
  /** A stroke from the edge of an iPhone on the first web page. */
  | { kind: 'back' }
  /** Nothing can be shown; the view has hidden itself. */
  | { kind: 'failed' }
  /** What a page of the view's origin has posted as text through `window.mobileApp`. */
  | { kind: 'message'; data: string }

/** Web pages in views of their own, which lie above the app's page. The caller names them. */
export const PhoneWebView = registerPlugin<{
  /** `hear` is told what happens in the view until it is closed. */
  open(
    options: {
      id: string
      url: string
      /** Only its pages may post messages. */
      origin: string
      /** Its pages may use the camera and the microphone. */
      trusted: boolean
    } & Edges,
    hear: (event: WebViewEvent) => void,
  ): Promise<string>
  place(options: { id: string; visible: boolean } & Edges): Promise<void>
  /** Gives the value of a script as JSON, or an empty text. */
  run(options: { id: string; script: string }): Promise<{ json: string }>
  close(options: { id: string }): Promise<void>
  /** Those of a page of the app that is no longer there. */
  closeAll(): Promise<void>
}>('PhoneWebView')

export const PhonePay = registerPlugin<{
  /** Settles with the module's result code, whatever it is. */
  pay(options: { orderInfo: string }): Promise<{ code: string }>
}>('PhonePay')

/** Not part of our own packages: it needs the deployment's registration as a WeChat merchant. */
export const PhoneWechatPay = registerPlugin<{
  /** Settles with WeChat's result code: 0 paid, -2 cancelled, anything else failed. */
  pay(options: { orderInfo: string; appId: string }): Promise<{ code: number; message?: string }>
}>('PhoneWechatPay')

/** Not part of our own packages: a deployment that has registered with the messengers can add it. */
export const PhoneShare = registerPlugin<{
  share(record: ShareRecord & { appId: string }): Promise<void>
}>('PhoneShare')
