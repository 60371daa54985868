/** Rules for recharging and withdrawing. All amounts are in yuan. */
import { compare, isNumber, round, subtract, times, toAmount, toMoney, type Amount } from '@/common/money'
import { walletChange, type WalletRecord, type WithdrawalAccount } from '@/project/records/user'

export const isAboutOrder = ({ type }: WalletRecord): boolean =>
  type === walletChange.payment || type === walletChange.refund

/** Incoming money is red, outgoing money is green. */
export const amountTone = (amountYuan: Amount): 'success' | 'main' =>
  compare(amountYuan, 0) < 0 ? 'success' : 'main'

/** Withdrawals and payments are outgoing, whatever the sign of their amount. */
export const recordTone = ({ type, amount }: WalletRecord): 'success' | 'main' =>
  type === walletChange.withdrawal || type === walletChange.payment ? 'success' : amountTone(amount)

/** Chinese keyboards may enter full-width digits, and "。" as the decimal point. */
const toHalfWidth = (text: string) => text.normalize('NFKC').replace(/。/g, '.')

export const keepDigits = (text: string): string => toHalfWidth(text).replace(/\D/g, '')

/** The part of a typed text that is a valid amount: digits, and up to two decimal places. */
export const keepAmount = (text: string): string => /^\d+(\.\d{0,2})?/.exec(toHalfWidth(text))?.[0] ?? ''

/** The balance as text for the amount field. The server may send it as "1,286.50". */
export const toFieldText = (balanceYuan: string): string =>
  balanceYuan && keepAmount(String(toAmount(balanceYuan)))

type Quota = Pick<WithdrawalAccount, 'mfServiceMoney' | 'totalMoney' | 'serviceBl'>

/**
 * Fee and payout of a withdrawal, as texts. Each account can withdraw `mfServiceMoney` yuan free of charge. Beyond
 * that, the fee is `serviceBl` percent.
 */
export function withdrawalAmounts(
  typedYuan: string,
  quota: Quota | undefined,
): { feeYuan: string; payoutYuan: string } {
  const amountYuan = toAmount(typedYuan)
  if (amountYuan <= 0 || !quota) return { feeYuan: '--', payoutYuan: '--' }
  const freeYuan = Math.max(0, subtract(quota.mfServiceMoney, quota.totalMoney))
  const chargedYuan = subtract(amountYuan, freeYuan)
  if (chargedYuan <= 0) return { feeYuan: '--', payoutYuan: String(amountYuan) }
  if (!isNumber(quota.serviceBl)) return { feeYuan: '--', payoutYuan: '--' }
  const feeYuan = round(times(chargedYuan, quota.serviceBl, 0.01))
  return { feeYuan: toMoney(feeYuan), payoutYuan: toMoney(subtract(amountYuan, feeYuan)) }
}

interface CodeForm {
  messageCode: string
  /** The server's id of the code sent from this page. Empty until one was sent. */
  yz_code: string
}

// The functions below return the first validation error, or ''.

function validateCode({ messageCode, yz_code }: CodeForm): string {
  if (!messageCode) return '请输入短信验证码！'
  return yz_code ? '' : '验证码已失效，请重新获取验证码！'
}

export const validateRecharge = (amountYuan: string): string =>
  toAmount(amountYuan) >= 1 ? '' : '充值金额必须大于1元'

export function validateWithdrawal(
  form: CodeForm & { amountYuan: string },
  balanceYuan: Amount,
  maxYuan: Amount,
): string {
  const amountYuan = toAmount(form.amountYuan)
  if (amountYuan < 1) return '提现金额必须大于1元！'
  if (amountYuan > toAmount(balanceYuan)) return '非常抱歉，提现金额超出账号余额！'
  if (isNumber(maxYuan) && amountYuan > toAmount(maxYuan)) return `非常抱歉，单次提现最高${maxYuan}元！`
  return validateCode(form)
}

export function validateBinding(form: CodeForm & { accountName: string; accountId: string }): string {
  if (!form.accountName) return '请输入支付宝认证姓名'
  if (!form.accountId) return '请输入支付宝账号'
  return validateCode(form)
}
