import { compare, isNumber, round, subtract, times, toAmount, toMoney, type Amount } from '@/common/money'
import { walletChange, type WalletRecord, type WithdrawalAccount } from '@/project/records/user'

export const isAboutOrder = ({ type }: WalletRecord): boolean =>
  type === walletChange.payment || type === walletChange.refund

/** Money out is green, money in red. */
export function toneOf({ type, amount }: WalletRecord): 'success' | 'main' {
  const isOut = type === walletChange.withdrawal || type === walletChange.payment || compare(amount, 0) < 0
  return isOut ? 'success' : 'main'
}

/** Chinese keyboards may give wide digits and their own full stop. */
const narrow = (text: string) => text.normalize('NFKC').replace(/。/g, '.')

export const keepDigits = (text: string): string => narrow(text).replace(/\D/g, '')
export const keepAmount = (text: string): string => /^\d+(\.\d{0,2})?/.exec(narrow(text))?.[0] ?? ''

/** What the amount field takes of a balance, which may come as "1,286.50". */
export const allOf = (balance: string): string => balance && keepAmount(String(toAmount(balance)))

type Quota = Pick<WithdrawalAccount, 'mfServiceMoney' | 'totalMoney' | 'serviceBl'>

/** What the platform will keep and pay out. Only the part beyond what is left of the free quota pays a fee. */
export function feeOf(typed: string, quota: Quota | undefined): { fee: string; payout: string } {
  const amount = toAmount(typed)
  if (amount <= 0 || !quota) return { fee: '--', payout: '--' }
  const free = Math.max(0, subtract(quota.mfServiceMoney, quota.totalMoney))
  const charged = subtract(amount, free)
  if (charged <= 0) return { fee: '--', payout: String(amount) }
  if (!isNumber(quota.serviceBl)) return { fee: '--', payout: '--' }
  const fee = round(times(charged, quota.serviceBl, 0.01))
  return { fee: toMoney(fee), payout: toMoney(subtract(amount, fee)) }
}

interface CodeForm {
  messageCode: string
  /** The reference of the code that was sent from this page. */
  yz_code: string
}

function codeFault({ messageCode, yz_code }: CodeForm): string {
  if (!messageCode) return '请输入短信验证码！'
  return yz_code ? '' : '验证码已失效，请重新获取验证码！'
}

export const rechargeFault = (amount: string): string => (toAmount(amount) >= 1 ? '' : '充值金额必须大于1元')

export function withdrawalFault(
  form: CodeForm & { amount: string },
  balance: Amount,
  maxAmount: Amount,
): string {
  const amount = toAmount(form.amount)
  if (amount < 1) return '提现金额必须大于1元！'
  if (amount > toAmount(balance)) return '非常抱歉，提现金额超出账号余额！'
  if (isNumber(maxAmount) && amount > toAmount(maxAmount)) return `非常抱歉，单次提现最高${maxAmount}元！`
  return codeFault(form)
}

export function bindingFault(form: CodeForm & { accountName: string; accountId: string }): string {
  if (!form.accountName) return '请输入支付宝认证姓名'
  if (!form.accountId) return '请输入支付宝账号'
  return codeFault(form)
}
