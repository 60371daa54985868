import { expect, test } from 'vitest'
import { keepAmount, validateBinding, validateWithdrawal, withdrawalAmounts } from './rules'

test.each([
  ['', 800, 1, '--', '--'],
  ['0.', 800, 1, '--', '--'],
  ['200.00', 800, 1, '--', '200'],
  ['500', 800, 1, '3.00', '497.00'],
  ['200.01', 800, 1, '0.00', '200.01'],
  ['500', 1200, 0.6, '3.00', '497.00'],
  // The fee is 1.005 yuan, which floating-point numbers would round down.
  ['100.5', 1000, 1, '1.01', '99.49'],
  ['0.3', 999.7, 1, '--', '0.3'],
  ['500', 800, '', '--', '--'],
])(
  '%j yuan after %d withdrawn at %d percent: fee %s, payout %s',
  (amount, totalMoney, serviceBl, fee, payout) => {
    expect(withdrawalAmounts(amount, { mfServiceMoney: '1000.00', totalMoney, serviceBl })).toEqual({
      feeYuan: fee,
      payoutYuan: payout,
    })
  },
)

test.each([
  ['1.234', '1.23'],
  ['1..2', '1.'],
  ['12a3', '12'],
  ['-5', ''],
])('the amount field keeps of %j only %j', (typed, kept) => expect(keepAmount(typed)).toBe(kept))

test.each([
  ['0.5', '', '', '', '提现金额必须大于1元！'],
  ['1', '', '', '', '非常抱歉，提现金额超出账号余额！'],
  ['6000.01', '6000', '', '', '非常抱歉，提现金额超出账号余额！'],
  ['5000.01', '6000', '', '', '非常抱歉，单次提现最高5000元！'],
  ['5000', '6000', '', '', '请输入短信验证码！'],
  ['1', '6000', '1', '', '验证码已失效，请重新获取验证码！'],
  ['900.', '900.00', '1', 'yz', ''],
])(
  'withdrawing %j yuan of %j with code %j and code id %j: %j',
  (amount, balance, messageCode, yz_code, fault) => {
    expect(validateWithdrawal({ amountYuan: amount, messageCode, yz_code }, balance, 5000)).toBe(fault)
  },
)

test.each([
  ['', '', '', '', '请输入支付宝认证姓名'],
  ['陈晓', '', '', '', '请输入支付宝账号'],
  ['陈晓', 'a', '', '', '请输入短信验证码！'],
  ['陈晓', 'a', '1', '', '验证码已失效，请重新获取验证码！'],
  ['陈晓', 'a', '1', 'yz', ''],
])(
  'binding the account %j, %j with code %j and code id %j: %j',
  (accountName, accountId, messageCode, yz_code, fault) => {
    expect(validateBinding({ accountName, accountId, messageCode, yz_code })).toBe(fault)
  },
)
