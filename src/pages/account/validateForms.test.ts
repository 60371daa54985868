import { expect, test } from 'vitest'
import * as validations from './validateForms'

/**
 * Each form without an error, and the text for every error. The errors are added one after the other, from the last field
 * to the first, so each text replaces the one before.
 */
const forms: [
  name: keyof typeof validations,
  valid: Record<string, string | boolean>,
  errors: [field: string, value: string | boolean, text: string][],
][] = [
  [
    'validatePasswordLogin',
    { account: '13800138000', password: 'a'.repeat(25), allowAgreeAppProtocol: true },
    [
      ['allowAgreeAppProtocol', false, '请先同意并勾选APP协议！'],
      ['password', '12345', '请输入正确的密码，密码格式为6-20位!'],
      ['account', '1380013800', '请输入手机号!'],
    ],
  ],
  [
    'validateMessageLogin',
    { account: '13800138000', messageCode: '1234', yz_code: 'yz', allowAgreeAppProtocol: true },
    [
      ['allowAgreeAppProtocol', false, '请先同意并勾选APP协议！'],
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['account', '', '请输入手机号!'],
    ],
  ],
  [
    'validateRegister',
    {
      account: '13800138000',
      password: 'a'.repeat(30),
      messageCode: '1234',
      yz_code: 'yz',
      allowAgreeAppProtocol: true,
    },
    [
      ['allowAgreeAppProtocol', false, '请先同意并勾选APP协议！'],
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['password', '12345', '请输入正确的密码，密码格式为6-20位!'],
      ['account', '', '请输入手机号!'],
    ],
  ],
  [
    'validateForgetPassword',
    { account: '13800138000', password: '123456', messageCode: '1234', yz_code: 'yz' },
    [
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['password', '12345', '请输入正确的密码，密码格式为6-20位!'],
      ['account', '', '请输入手机号!'],
    ],
  ],
  ['validateResetName', { nickname: ' ' }, [['nickname', '', '昵称不能为空！']]],
  [
    'validateResetPassword',
    { oldPassword: '1', newPassword: 'a', renewPassword: 'a' },
    [
      ['renewPassword', 'A', '新密码与确认密码不一致！'],
      ['newPassword', '', '新密码不能为空！'],
      ['oldPassword', '', '旧密码不能为空！'],
    ],
  ],
  [
    'validateResetMobile',
    { newMobile: '13800138000', messageCode: '1234', newMessageCode: '1234' },
    [
      ['newMessageCode', '123', '请输入正确的新手机验证码'],
      ['messageCode', '123', '请输入正确的旧手机验证码'],
      ['newMobile', '', '请输入手机号!'],
    ],
  ],
  [
    'validateResetEmail',
    { email: 'a@example.com', emailCode: '1', messageCode: '1' },
    [
      ['messageCode', '', '请输入手机验证码！'],
      ['emailCode', '', '请输入邮箱验证码！'],
      ['email', 'a@', '邮箱格式不正确！'],
      ['email', '', '邮箱不能为空！'],
    ],
  ],
  [
    'validateDeleteAccount',
    { password: '1', messageCode: '1234', yz_code: 'yz' },
    [
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['password', '', '密码不能为空！'],
    ],
  ],
]

test.each(forms)('%s returns the first error', (name, valid, errors) => {
  const validate = validations[name] as unknown as (form: typeof valid) => string
  const form = { ...valid }
  expect(validate(form)).toBe('')
  for (const [field, value, text] of errors) {
    form[field] = value
    expect(validate(form)).toBe(text)
  }
})
