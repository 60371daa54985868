import { config, storageKey } from '@/common/config'
import { type RequestError, toRequestError } from '@/common/errors'
import { isRecord } from '@/common/shape'
import { openBrowser, openPage, storage } from '@/platform'
import { http } from '@/project/api/http'
import { rechargeError } from '@/project/pageLinks'

const ACCOUNT_MISMATCH = 800001
export const pendingRechargeKey = storageKey('temp__payAmount')

const openPayError = ({ code, msg }: Pick<RequestError, 'code' | 'msg'>): void =>
  void openPage('/pages/common/error/pay', {
    query: {
      type: code === ACCOUNT_MISMATCH ? rechargeError.otherAccount : rechargeError.failed,
      msg,
      code: code || 0,
    },
  })

/** Continues a wallet recharge that was interrupted by the login page. */
export async function rechargePay(): Promise<void> {
  const pending = storage.get(pendingRechargeKey)
  if (!isRecord(pending)) return
  try {
    const { data } = await http.request<{ url: string }>({
      url: config.getApi('pay/rechargePayM'),
      method: 'POST',
      data: { ...pending, type: config.projectPlatform() },
    })
    if (!data?.url) return openPayError({ code: '', msg: '' })
    openBrowser(data.url)
    storage.remove(pendingRechargeKey)
  } catch (error) {
    openPayError(toRequestError(error))
  }
}
