/** Logging in, registering and changing the account. */
import { config } from '@/common/config'
import { accountShape, type AccountInfo } from '../../records/user'
import { ask, confirmedBy, post, reads } from '../calls'
import { http } from '../http'
import type { MobileType } from './params'

type Token = { token: string }

export const account = {
  loginByPassword: (params: {
    businessParam: { mobile: string; password: string; is_seven: '4'; mobile_type: MobileType }
    captchaVerifyParam: string
  }) => ask<Token>('newapi/user/users/loginByPasswordV2', params).then(reads({ token: 'text' }, 'token')),
  loginByMessage: (params: { mobile: string; msgCode: string; yz_code: string; mobile_type: MobileType }) =>
    ask<Token>('newapi/user/users/loginByCheckCode', params).then(reads({ token: 'text' }, 'token')),
  register: (params: {
    mobile: string
    password: string
    msgCode: string
    yz_code: string
    mobileType: MobileType
  }) =>
    post<Token>('newapi/user/users/register', params)
      .then(confirmedBy('token'))
      .then(reads({ token: 'text' })),
  /** Ends the login with this token on the server. The phone has already removed it. */
  logout: (token: string) =>
    http.request({ url: config.getApi('newapi/user/users/logout'), method: 'POST', token }),
  forgetPassword: (params: {
    mobile: string
    password: string
    msgCode: string
    yz_code: string
    mobileType: MobileType
  }) => post('newapi/user/users/forgetPassword', params),
  deleteAccount: (params: { password: string; code: string; yz_code: string }) =>
    post('newapi/user/users/cancellation', params),
  loadAccountInfo: () => ask<AccountInfo>('newapi/user/users/getUserInfo').then(reads(accountShape, 'id')),
  resetAccountIcon: (params: { imgURL: string }) => post('newapi/user/users/setImg', params),
  resetAccountInfo: (params: { nickName: string; qq: string }) =>
    post('newapi/user/users/setUserInfo', params),
  resetAccountMobile: (params: {
    msgCode: string
    newMobile: string
    newMobileType: MobileType
    newmsgCode: string
  }) => post('newapi/user/users/editMobile', params),
  resetAccountEmail: (params: { email: string; emailMsgCode: string; msgCode: string }) =>
    post('newapi/user/users/setEmail', params),
  resetAccountPassword: (params: { oldPassword: string; newPassword: string }) =>
    post('newapi/user/users/editPassword', params),
}
