import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { withoutMask } from '../feedback/notice'
import { chooseEntry } from './choice'
import { PhonePay, PhoneWechatPay } from './native'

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

/** What the payment module answers. */
export interface PaymentAnswer {
  code: string
  message?: string
}

interface Provider {
  name: string
  succeeded: string
  failed: string
  cancelled: string
  reasons: Record<string, string>
  pay(orderInfo: string): Promise<PaymentAnswer>
}

const providers = {
  alipay: {
    name: '支付宝',
    succeeded: '9000',
    failed: '4000',
    cancelled: '6001',
    reasons: {
      '5000': '重复请求，请稍后再试',
      '6001': '用户中途取消支付操作',
      '6002': '网络连接出错',
      '6004': '支付结果未知，请查看订单状态',
      '8000': '支付结果确认中，请查看订单状态',
    },
    pay: (orderInfo) => PhonePay.pay({ orderInfo }),
  },
  wechat: {
    name: '微信',
    succeeded: '0',
    failed: '-1',
    cancelled: '-2',
    reasons: { '-2': '用户中途取消支付操作' },
    async pay(orderInfo) {
      const { code, message } = await PhoneWechatPay.pay({ orderInfo, appId: settings.wechatAppId })
      return { code: String(code), message }
    },
  },
} satisfies Record<string, Provider>

/** Only a development build has no platform server of its own. */
const isDevelopment = !import.meta.env.VITE_API_URL

/** A browser has no payment module. While the app is developed the tester says how the payment ends. */
async function askTester(provider: Provider, orderInfo: string): Promise<PaymentAnswer> {
  const { name, succeeded, failed, cancelled } = provider
  const entry = await withoutMask(() => chooseEntry(['支付成功', '支付失败', '取消支付'], `模拟${name}支付`))
  const code = [succeeded, failed][entry ?? -1] ?? cancelled
  // The payment service tells the platform server of every payment; here that falls to us.
  const notify = new URLSearchParams(orderInfo).get('notify_url')
  if (code === succeeded && notify) await fetch(notify)
  return { code }
}

async function askModule(provider: Provider, orderInfo: string): Promise<PaymentAnswer> {
  try {
    return await provider.pay(orderInfo)
  } catch (error) {
    const { code = '', message } = error as { code?: string; message?: string }
    if (code === 'UNIMPLEMENTED') throw new PaymentError(`当前安装包不支持${provider.name}支付`, false, code)
    throw new PaymentError(message || '支付失败', false, code)
  }
}

/** Pays an order text that the server has made and signed. Anything but a confirmed payment rejects. */
export async function payOrder(through: keyof typeof providers, orderInfo: string): Promise<PaymentAnswer> {
  if (!Capacitor.isNativePlatform() && !isDevelopment)
    throw new PaymentError('请在手机App中完成支付', false, 'UNAVAILABLE')
  const provider: Provider = providers[through]
  const { code, message } = await (Capacitor.isNativePlatform() ? askModule : askTester)(provider, orderInfo)
  if (code === provider.succeeded) return { code }
  throw new PaymentError(provider.reasons[code] ?? (message || '支付失败'), code === provider.cancelled, code)
}
