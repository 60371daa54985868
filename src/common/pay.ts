import { PaymentError, payOrder, type PaymentAnswer } from '@/platform'
import { config } from './config'

/** How something is paid; the server's `payType`. */
export const payType = { wallet: 0, alipay: 1, wechat: 2 } as const

export const payPicture = (way: number): string => config.getStatic(`/Tolvomrv/static/payment_way_${way}.png`)

export interface PaymentFailure {
  msg: string
  /** -100 failed, -101 cancelled by the user. */
  status: -100 | -101
  /** The payment module's own code. */
  code: string | number
}

function toFailure(error: unknown): PaymentFailure {
  const message = error instanceof Error ? error.message : String(error)
  const { code, cancelled } = error instanceof PaymentError ? error : { code: '', cancelled: false }
  if (cancelled || message.includes('用户中途取消支付操作'))
    return { msg: '用户已取消支付', status: -101, code }
  if (message.includes('Payment支付宝:6001')) return { msg: '支付失败！', status: -100, code }
  return { msg: message, status: -100, code }
}

/** Hands the order that the server has made to the phone's payment module. Rejects with a `PaymentFailure`. */
async function paymentWay(
  way: number,
  data: { form_data: string },
): Promise<{ data: PaymentAnswer; msg: string }> {
  if (way !== payType.alipay)
    throw { msg: '暂不支持该支付方式', status: -100, code: '' } satisfies PaymentFailure
  try {
    return { data: await payOrder('alipay', data.form_data), msg: '支付成功' }
  } catch (error) {
    throw toFailure(error)
  }
}

export const pay = { paymentWay }
