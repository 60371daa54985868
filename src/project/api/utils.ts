/** Verification codes, top-ups and small services. */
import { settings } from '@/settings'
import type { Id } from '../records/common'
import type { LogisticsTrace } from '../records/order'
import { traceShape } from '../records/orderShapes'
import { codeType, paymentOrderShape, type PaymentOrder } from '../records/user'
import { ask, get, reads, upload } from './calls'
import { http } from './http'

interface CodeRequest {
  imageCode: string
  /** A `codeType`, as text if it comes from a page's query. */
  type: number | string
}

/** Codes that go to the account's own number or email address need a login. */
const ownCodes: number[] = [codeType.withdrawal, codeType.ownMobile, codeType.leaveMobile]
const needsLogin = ({ type }: CodeRequest) => ownCodes.includes(Number(type))

export const utils = {
  sendMessageCode: (
    params: CodeRequest & { msgType: number; mobile?: string; mobileType?: number; mobile_type?: number },
  ) =>
    ask<{ yz_code: string }>(
      needsLogin(params) ? 'newapi/user/users/sendMsgCode' : 'newapi/user/users/sendMsgCodeNoLogin',
      params,
    ).then(reads({ yz_code: 'text' })),
  sendEmailCode: (params: CodeRequest & { email: string }) =>
    ask<{ yz_code: string }>(
      needsLogin(params) ? 'newapi/user/users/sendMsgCodeEmail' : 'newapi/user/users/sendMsgCodeEmailNoLogin',
      params,
    ).then(reads({ yz_code: 'text' })),

  analysisAddress: (params: object) => get('v1/region/getResolveAddress', params),
  alipayRecharge: (params: { amount: number | string; type: number; return_url: string }) =>
    // This only prepares the payment, so it may be sent twice.
    ask<PaymentOrder>('pay/rechargePay', params).then(reads(paymentOrderShape, 'form_data')),
  uploadTempImage: (filePath: string) =>
    upload<{ file_path: string }>('saveKfTmpFile', filePath, 'file_upload').then(
      reads({ file_path: 'text' }),
    ),
  readNotice: (params: { id_list: Id[]; type: 'refund' }) => ask('common/setRead', params),
  logisticsTraceSearch: (params: { mailNo: string; tel?: string }) =>
    ask<LogisticsTrace>('v1/logistic/wpTrajectory', params).then(reads(traceShape)),
  /** An external service. Resolves with its unread reply. */
  logisticsCompany: (params: object) =>
    http.request({
      url: settings.courierServiceUrl,
      method: 'POST',
      data: params,
      header: { 'X-APISpace-Token': settings.courierServiceToken },
    }),
}
