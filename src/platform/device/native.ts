import { registerPlugin } from '@capacitor/core'
import type { DevicePermission } from './permissions'
import type { ShareRecord } from './share'
import type { HttpReply } from './transport'

type States = Partial<Record<DevicePermission, string>>

/** The native parts that the app brings itself: their code lies in phone/device and phone/pay. */
export const PhoneDevice = registerPlugin<{
  checkPermissions(): Promise<States>
  requestPermissions(options: { permissions: DevicePermission[] }): Promise<States>
  /** Posts the file as the body of a request. */
  sendFile(options: {
    url: string
    path: string
    headers: Record<string, string>
    timeout: number
  }): Promise<HttpReply>
}>('PhoneDevice')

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
