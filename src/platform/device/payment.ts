import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { withoutMask } from '../feedback/toastAndMask'
import { chooseEntry } from './chooseEntry'
import { PhonePay, PhoneWechatPay } from './native'

export class PaymentError extends Error {
  constructor(
    message: string,
    /** `unknown`: the user may have paid all the same. */
    public outcome: 'failed' | 'cancelled' | 'unknown',
    /** The payment service's result code. */
    public code: string | number,
  ) {
    super(message)
    this.name = 'PaymentError'
  }
}

export interface PaymentReply {
  code: string
  message?: string
}

interface Provider {
  name: string
  succeeded: string
  failed: string
  cancelled: string
  /** The payment is still being confirmed, or its result can't be found out. */
  unknown: string[]
  reasons: Record<string, string>
  pay(orderInfo: string): Promise<PaymentReply>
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

/** Only development builds have no server address. */
const isDevelopment = !import.meta.env.VITE_API_URL

/** For development in a browser, which has no payment module: the developer chooses how the payment ends. */
async function simulatePayment(provider: Provider, orderInfo: string): Promise<PaymentReply> {
  const { name, succeeded, failed, cancelled, unknown } = provider
  const outcomes = [
    { entry: '支付成功', code: succeeded, isPaid: true },
    { entry: '支付失败', code: failed },
    { entry: '取消支付', code: cancelled },
    { entry: '结果确认中（已扣款）', code: unknown[0], isPaid: true },
    { entry: '结果未知（未扣款）', code: unknown[1] },
  ].filter(({ code }) => code)
  const titles = outcomes.map(({ entry }) => entry)
  const chosen = await withoutMask(() => chooseEntry(titles, `模拟${name}支付`))
  const { code, isPaid } = outcomes[chosen ?? -1] ?? { code: cancelled }
  // The real payment service reports each payment to the server, so this must do it, too.
  const notify = new URLSearchParams(orderInfo).get('notify_url')
  if (isPaid && notify) await fetch(notify)
  return { code }
}

async function payByModule(provider: Provider, orderInfo: string): Promise<PaymentReply> {
  try {
    return await provider.pay(orderInfo)
  } catch (error) {
    const { code = '', message } = error as { code?: string; message?: string }
    if (code === 'UNIMPLEMENTED')
      throw new PaymentError(`当前安装包不支持${provider.name}支付`, 'failed', code)
    throw new PaymentError(message || '支付失败', 'failed', code)
  }
}

function outcomeOf({ cancelled, unknown }: Provider, code: string): PaymentError['outcome'] {
  if (code === cancelled) return 'cancelled'
  return unknown.includes(code) ? 'unknown' : 'failed'
}

/** Pays an order. `orderInfo` is the text that the server has signed for it. Rejects unless the payment is confirmed. */
export async function payOrder(service: keyof typeof providers, orderInfo: string): Promise<PaymentReply> {
  if (!Capacitor.isNativePlatform() && !isDevelopment)
    throw new PaymentError('请在手机App中完成支付', 'failed', 'UNAVAILABLE')
  const provider: Provider = providers[service]
  const { code, message } = await (Capacitor.isNativePlatform() ? payByModule : simulatePayment)(
    provider,
    orderInfo,
  )
  if (code === provider.succeeded) return { code }
  throw new PaymentError(provider.reasons[code] ?? (message || '支付失败'), outcomeOf(provider, code), code)
}
