import { expect, test } from 'vitest'
import * as faults from './formFaults'

/** Each form filled in right, and what it says when fields are spoilt one after the other, the last one first. */
const forms: [
  name: keyof typeof faults,
  right: Record<string, string | boolean>,
  spoilt: [field: string, value: string | boolean, text: string][],
][] = [
  [
    'passwordLoginFault',
    { account: '13800138000', password: 'a'.repeat(25), allowAgreeAppProtocol: true },
    [
      ['allowAgreeAppProtocol', false, '请先同意并勾选APP协议！'],
      ['password', '12345', '请输入正确的密码，密码格式为6-20位!'],
      ['account', '1380013800', '请输入手机号!'],
    ],
  ],
  [
    'messageLoginFault',
    { account: '13800138000', messageCode: '1234', yz_code: 'yz', allowAgreeAppProtocol: true },
    [
      ['allowAgreeAppProtocol', false, '请先同意并勾选APP协议！'],
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['account', '', '请输入手机号!'],
    ],
  ],
  [
    'registerFault',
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
    'forgetPasswordFault',
    { account: '13800138000', password: '123456', messageCode: '1234', yz_code: 'yz' },
    [
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['password', '12345', '请输入正确的密码，密码格式为6-20位!'],
      ['account', '', '请输入手机号!'],
    ],
  ],
  ['resetNameFault', { nickname: ' ' }, [['nickname', '', '昵称不能为空！']]],
  [
    'resetPasswordFault',
    { oldPassword: '1', newPassword: 'a', renewPassword: 'a' },
    [
      ['renewPassword', 'A', '新密码与确认密码不一致！'],
      ['newPassword', '', '新密码不能为空！'],
      ['oldPassword', '', '旧密码不能为空！'],
    ],
  ],
  [
    'resetMobileFault',
    { newMobile: '13800138000', messageCode: '1234', newMessageCode: '1234' },
    [
      ['newMessageCode', '123', '请输入正确的新手机验证码'],
      ['messageCode', '123', '请输入正确的旧手机验证码'],
      ['newMobile', '', '请输入手机号!'],
    ],
  ],
  [
    'resetEmailFault',
    { email: 'a@example.com', emailCode: '1', messageCode: '1' },
    [
      ['messageCode', '', '请输入手机验证码！'],
      ['emailCode', '', '请输入邮箱验证码！'],
      ['email', 'a@', '邮箱格式不正确！'],
      ['email', '', '邮箱不能为空！'],
    ],
  ],
  [
    'deleteAccountFault',
    { password: '1', messageCode: '1234', yz_code: 'yz' },
    [
      ['yz_code', '', '验证码已失效，请重新获取验证码！'],
      ['messageCode', '123', '请输入正确的验证码内容'],
      ['password', '', '密码不能为空！'],
    ],
  ],
]

test.each(forms)('%s names the first fault only', (name, right, spoilt) => {
  const fault = faults[name] as (form: typeof right) => string
  const form = { ...right }
  expect(fault(form)).toBe('')
  for (const [field, value, text] of spoilt) {
    form[field] = value
    expect(fault(form)).toBe(text)
  }
})
