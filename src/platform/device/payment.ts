import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { withoutMask } from '../feedback/notice'
import { chooseEntry } from './choice'
import { PhonePay, PhoneWechatPay } from './native'

export class PaymentError extends Error {
  constructor(
    message: string,
    /** `unknown`: the money may have been taken, or still be on its way. */
    public end: 'failed' | 'cancelled' | 'unknown',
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
  /** Still being confirmed, and not to be found out. */
  unknown: string[]
  reasons: Record<string, string>
  pay(orderInfo: string): Promise<PaymentAnswer>
}

const providers = {
  alipay: {
    name: '支付宝',
    succeeded: '9000',
    failed: '4000',
    cancelled: '6001',
    unknown: ['8000', '6004'],
    reasons: {
      '5000': '重复请求，请稍后再试',
      '6001': '用户中途取消支付操作',
      '6002': '网络连接出错',
      '6004': '支付结果未知，请先核对后再试，避免重复支付！',
      '8000': '支付结果确认中，请稍后查看，避免重复支付！',
    },
    pay: (orderInfo) => PhonePay.pay({ orderInfo }),
  },
  wechat: {
    name: '微信',
    succeeded: '0',
    failed: '-1',
    cancelled: '-2',
    unknown: [],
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
  const { name, succeeded, failed, cancelled, unknown } = provider
  const ends = [
    { entry: '支付成功', code: succeeded, isPaid: true },
    { entry: '支付失败', code: failed },
    { entry: '取消支付', code: cancelled },
    { entry: '结果确认中（已扣款）', code: unknown[0], isPaid: true },
    { entry: '结果未知（未扣款）', code: unknown[1] },
  ].filter(({ code }) => code)
  const titles = ends.map(({ entry }) => entry)
  const chosen = await withoutMask(() => chooseEntry(titles, `模拟${name}支付`))
  const { code, isPaid } = ends[chosen ?? -1] ?? { code: cancelled }
  // The payment service tells the platform server of every payment; here that falls to us.
  const notify = new URLSearchParams(orderInfo).get('notify_url')
  if (isPaid && notify) await fetch(notify)
  return { code }
}

async function askModule(provider: Provider, orderInfo: string): Promise<PaymentAnswer> {
  try {
    return await provider.pay(orderInfo)
  } catch (error) {
    const { code = '', message } = error as { code?: string; message?: string }
    if (code === 'UNIMPLEMENTED')
      throw new PaymentError(`当前安装包不支持${provider.name}支付`, 'failed', code)
    throw new PaymentError(message || '支付失败', 'failed', code)
  }
}

function endOf({ cancelled, unknown }: Provider, code: string): PaymentError['end'] {
  if (code === cancelled) return 'cancelled'
  return unknown.includes(code) ? 'unknown' : 'failed'
}

/** Pays an order text that the server has made and signed. Anything but a confirmed payment rejects. */
export async function payOrder(through: keyof typeof providers, orderInfo: string): Promise<PaymentAnswer> {
  if (!Capacitor.isNativePlatform() && !isDevelopment)
    throw new PaymentError('请在手机App中完成支付', 'failed', 'UNAVAILABLE')
  const provider: Provider = providers[through]
  const { code, message } = await (Capacitor.isNativePlatform() ? askModule : askTester)(provider, orderInfo)
  if (code === provider.succeeded) return { code }
  throw new PaymentError(provider.reasons[code] ?? (message || '支付失败'), endOf(provider, code), code)
}
