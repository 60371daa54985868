import { PaymentError, payOrder, type PaymentReply } from '@/platform'
import { config } from './config'

/** Ways to pay, as in the server's `payType`. */
export const payType = { wallet: 0, alipay: 1, wechat: 2 } as const

/** How long an unfinished payment counts as still being confirmed by Alipay. */
export const CONFIRMING_MS = 30 * 60 * 1000
/** The pauses before each look whether the money has arrived: Alipay tells the server of a payment later than the phone. */
export const ARRIVAL_PAUSES_MS = [0, 2000, 3000]

export const payPicture = (way: number): string => config.getStatic(`/Tolvomrv/static/payment_way_${way}.png`)

export interface PaymentFailure {
  msg: string
  /** -100 failed, -101 cancelled by the user. */
  status: -100 | -101
  /** The code of the phone's payment module. */
  code: string | number
  /** Alipay can't say yet whether the money was paid. `outcomeOf` and `useAction` treat it as "unknown". */
  isUnanswered?: boolean
}

function toFailure(error: unknown): PaymentFailure {
  const msg = error instanceof Error ? error.message : String(error)
  return { msg, status: -100, code: error instanceof PaymentError ? error.code : '' }
}

function toAlipayFailure(error: unknown): PaymentFailure {
  const failure = toFailure(error)
  const outcome = error instanceof PaymentError ? error.outcome : 'failed'
  if (outcome === 'unknown') return { ...failure, isUnanswered: true }
  if (outcome === 'cancelled' || failure.msg.includes('用户中途取消支付操作'))
    return { ...failure, msg: '用户已取消支付', status: -101 }
  return failure.msg.includes('Payment支付宝:6001') ? { ...failure, msg: '支付失败！' } : failure
}

/** Opens WeChat or Alipay with the payment order that the server has made. Rejects with a `PaymentFailure`. */
async function paymentWay(
  way: number,
  { form_data }: { form_data: string },
): Promise<{ data: PaymentReply; msg: string } | PaymentReply> {
  try {
    if (way === payType.wechat) return await payOrder('wechat', form_data)
    if (way === payType.alipay) return { data: await payOrder('alipay', form_data), msg: '支付成功' }
  } catch (error) {
    throw way === payType.alipay ? toAlipayFailure(error) : toFailure(error)
  }
  throw toFailure('暂不支持该支付方式')
}

export const pay = { paymentWay }
