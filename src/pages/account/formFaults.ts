import { isEmail, isMobile } from '@/common/formTests'

type Value = string | boolean
type Rule<Field extends string> = [
  field: Field,
  holds: (value: Value, form: Record<string, Value>) => boolean,
  text: string,
]

/** What the first broken rule says, '' when the form may be sent. */
const inOrder =
  <Field extends string>(...rules: Rule<Field>[]) =>
  (form: Record<Field, Value>): string =>
    rules.find(([field, holds]) => !holds(form[field], form))?.[2] ?? ''

const rule = <Field extends string>(...parts: Rule<Field>) => parts

const filled = Boolean
const atLeast = (length: number) => (value: Value) => String(value).length >= length

const account = rule('account', isMobile, '请输入手机号!')
const password = rule('password', atLeast(6), '请输入正确的密码，密码格式为6-20位!')
const messageCode = rule('messageCode', atLeast(4), '请输入正确的验证码内容')
const yz_code = rule('yz_code', filled, '验证码已失效，请重新获取验证码！')
const agreement = rule('allowAgreeAppProtocol', filled, '请先同意并勾选APP协议！')

export const passwordLoginFault = inOrder(account, password, agreement)
export const messageLoginFault = inOrder(account, messageCode, yz_code, agreement)
export const registerFault = inOrder(account, password, messageCode, yz_code, agreement)
export const forgetPasswordFault = inOrder(account, password, messageCode, yz_code)

export const resetNameFault = inOrder(['nickname', filled, '昵称不能为空！'])

export const resetPasswordFault = inOrder(
  ['oldPassword', filled, '旧密码不能为空！'],
  ['newPassword', filled, '新密码不能为空！'],
  ['renewPassword', (again, { newPassword }) => again === newPassword, '新密码与确认密码不一致！'],
)

export const resetMobileFault = inOrder(
  ['newMobile', isMobile, '请输入手机号!'],
  ['messageCode', atLeast(4), '请输入正确的旧手机验证码'],
  ['newMessageCode', atLeast(4), '请输入正确的新手机验证码'],
)

export const resetEmailFault = inOrder(
  ['email', filled, '邮箱不能为空！'],
  ['email', isEmail, '邮箱格式不正确！'],
  ['emailCode', filled, '请输入邮箱验证码！'],
  ['messageCode', filled, '请输入手机验证码！'],
)

export const deleteAccountFault = inOrder(['password', filled, '密码不能为空！'], messageCode, yz_code)
