import { Capacitor } from '@capacitor/core'
import { withoutMask } from '../feedback/notice'
import { chooseEntry } from './choice'
import { PhonePay } from './native'

export class PaymentError extends Error {
  constructor(
    message: string,
    public cancelled: boolean,
    /** The payment module's own code. */
    public code: string | number,
  ) {
    super(message)
    this.name = 'PaymentError'
  }
}

const SUCCEEDED = '9000'
const CANCELLED = '6001'

const REASONS: Record<string, string> = {
  '4000': '支付失败',
  '5000': '重复请求，请稍后再试',
  [CANCELLED]: '用户中途取消支付操作',
  '6002': '网络连接出错',
  '6004': '支付结果未知，请查看订单状态',
  '8000': '支付结果确认中，请查看订单状态',
}

/** Only a development build has no platform server of its own. */
const isDevelopment = !import.meta.env.VITE_API_URL

/** A browser has no payment module. While the app is developed the tester says how the payment ends. */
const askTester = async (orderInfo: string): Promise<string> => {
  const codes = [SUCCEEDED, '4000', CANCELLED]
  const entry = await withoutMask(() => chooseEntry(['支付成功', '支付失败', '取消支付'], '模拟支付宝支付'))
  const code = codes[entry ?? -1] ?? CANCELLED
  // The payment service tells the platform server of every payment; here that falls to us.
  const notify = new URLSearchParams(orderInfo).get('notify_url')
  if (code === SUCCEEDED && notify) await fetch(notify)
  return code
}

const askModule = async (orderInfo: string): Promise<string> => {
  try {
    return (await PhonePay.pay({ orderInfo })).code
  } catch (error) {
    const { code = '', message } = error as { code?: string; message?: string }
    if (code === 'UNIMPLEMENTED') throw new PaymentError('当前安装包不支持支付宝支付', false, code)
    throw new PaymentError(message || '支付失败', false, code)
  }
}

/** What the payment module answers. */
export interface PaymentAnswer {
  code: string
}

/** Pays an order text that the server has made and signed. Anything but a confirmed payment rejects. */
export const payOrder = async (_provider: 'alipay', orderInfo: string): Promise<PaymentAnswer> => {
  if (!Capacitor.isNativePlatform() && !isDevelopment)
    throw new PaymentError('请在手机App中完成支付', false, 'UNAVAILABLE')
  const code = Capacitor.isNativePlatform() ? await askModule(orderInfo) : await askTester(orderInfo)
  if (code !== SUCCEEDED) throw new PaymentError(REASONS[code] ?? '支付失败', code === CANCELLED, code)
  return { code }
}
