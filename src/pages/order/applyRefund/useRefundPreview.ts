import { reactive } from 'vue'
import { toRequestError, type RequestError } from '@/common/errors'
import { pageState } from '@/common/pageState'
import { useAction } from '@/composables/useAction'
import { type Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { RefundChoice } from '@/project/records/refund'
import { previewAmounts, type YuanAmounts } from '@/project/records/refundRules'

const REFUSED = -100

export interface Preview {
  /** Only while this is 'ready', the amounts belong to the current choice. */
  state: 'ready' | 'loading' | 'failed'
  amounts: YuanAmounts
  /** Loads the amounts for the current choice. Replies to earlier requests are ignored. */
  load(): Promise<void>
}

/** The amounts of a refund, as the server calculates them for the user's choice. */
export function useRefundPreview(
  page: Pick<Page, 'isOpen' | 'alert' | 'confirm' | 'close'>,
  choice: () => RefundChoice,
): Preview {
  const preview = reactive<Preview>({ state: 'ready', amounts: previewAmounts(), load })
  const { showFailure } = useAction()
  let latestCall = 0

  async function load(): Promise<void> {
    const thisCall = ++latestCall
    const isLatest = (): boolean => thisCall === latestCall && page.isOpen
    const body = choice()
    preview.state = 'loading'
    try {
      const reply = body.items.length ? (await $api.order.calculationApplyRefundMoney(body)).data : {}
      if (!isLatest()) return
      preview.amounts = previewAmounts(reply)
      preview.state = 'ready'
      const warning = reply.pt_refund_address_error
      if (Number(warning?.pt_refund_address_error))
        void page.alert({ title: '温馨提示', content: warning?.error_msg, confirmText: '我已知晓' })
    } catch (thrown) {
      if (isLatest()) await onFailure(toRequestError(thrown))
    }
  }

  async function onFailure(error: RequestError): Promise<void> {
    const { status, msg } = error
    preview.state = 'failed'
    if (status === pageState.noLogin) return showFailure(error)
    if (status === REFUSED) {
      if ((await page.alert({ title: '提示', content: msg })) === 'confirm') page.close()
      return
    }
    // A dialog with "cancel", since loading can fail repeatedly, and not every phone has a back key to close the dialog.
    const retry = { title: '提示', content: '当前退款金额计算失败，请重新计算！' }
    if ((await page.confirm(retry)) === 'confirm') void load()
  }

  return preview
}
