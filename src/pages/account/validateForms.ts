// The checks of the account pages' forms. Each returns the text of the first error, or ''.
import { isEmail, isMobile, isPassword } from '@/common/validators'

const ERROR = {
  mobile: '请输入手机号!',
  password: '请输入正确的密码，密码格式为6-20位!',
  messageCode: '请输入正确的验证码内容',
  yz_code: '验证码已失效，请重新获取验证码！',
  agreement: '请先同意并勾选APP协议！',
}
const MIN_CODE_LENGTH = 4

/** The fields of the forms that need no login. */
interface GuestForm {
  /** The mobile number. */
  account: string
  password: string
  messageCode: string
  /** The server's reference of the sent code. */
  yz_code: string
  allowAgreeAppProtocol: boolean
}

export function validatePasswordLogin(
  form: Pick<GuestForm, 'account' | 'password' | 'allowAgreeAppProtocol'>,
): string {
  if (!isMobile(form.account)) return ERROR.mobile
  if (!isPassword(form.password)) return ERROR.password
  if (!form.allowAgreeAppProtocol) return ERROR.agreement
  return ''
}

export function validateMessageLogin(form: Omit<GuestForm, 'password'>): string {
  if (!isMobile(form.account)) return ERROR.mobile
  if (form.messageCode.length < MIN_CODE_LENGTH) return ERROR.messageCode
  if (!form.yz_code) return ERROR.yz_code
  if (!form.allowAgreeAppProtocol) return ERROR.agreement
  return ''
}

export function validateRegister(form: GuestForm): string {
  if (!isMobile(form.account)) return ERROR.mobile
  if (!isPassword(form.password)) return ERROR.password
  if (form.messageCode.length < MIN_CODE_LENGTH) return ERROR.messageCode
  if (!form.yz_code) return ERROR.yz_code
  if (!form.allowAgreeAppProtocol) return ERROR.agreement
  return ''
}

export function validateForgetPassword(form: Omit<GuestForm, 'allowAgreeAppProtocol'>): string {
  if (!isMobile(form.account)) return ERROR.mobile
  if (!isPassword(form.password)) return ERROR.password
  if (form.messageCode.length < MIN_CODE_LENGTH) return ERROR.messageCode
  if (!form.yz_code) return ERROR.yz_code
  return ''
}

export const validateResetName = (form: { nickname: string }): string =>
  form.nickname ? '' : '昵称不能为空！'

export function validateResetPassword(form: {
  oldPassword: string
  newPassword: string
  renewPassword: string
}): string {
  if (!form.oldPassword) return '旧密码不能为空！'
  if (!form.newPassword) return '新密码不能为空！'
  if (form.renewPassword !== form.newPassword) return '新密码与确认密码不一致！'
  return ''
}

export function validateResetMobile(form: {
  newMobile: string
  messageCode: string
  newMessageCode: string
}): string {
  if (!isMobile(form.newMobile)) return ERROR.mobile
  if (form.messageCode.length < MIN_CODE_LENGTH) return '请输入正确的旧手机验证码'
  if (form.newMessageCode.length < MIN_CODE_LENGTH) return '请输入正确的新手机验证码'
  return ''
}

export function validateResetEmail(form: { email: string; emailCode: string; messageCode: string }): string {
  if (!form.email) return '邮箱不能为空！'
  if (!isEmail(form.email)) return '邮箱格式不正确！'
  if (!form.emailCode) return '请输入邮箱验证码！'
  if (!form.messageCode) return '请输入手机验证码！'
  return ''
}

export function validateDeleteAccount(form: {
  password: string
  messageCode: string
  yz_code: string
}): string {
  if (!form.password) return '密码不能为空！'
  if (form.messageCode.length < MIN_CODE_LENGTH) return ERROR.messageCode
  if (!form.yz_code) return ERROR.yz_code
  return ''
}
