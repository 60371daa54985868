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
  /** The amounts are those of the present choice only while it is 'ready'. */
  state: 'ready' | 'running' | 'failed'
  amounts: YuanAmounts
  /** Asks for the amounts of the present choice. Earlier requests no longer count. */
  ask(): Promise<void>
}

export function usePreview(
  page: Pick<Page, 'isOpen' | 'alert' | 'confirm' | 'close'>,
  choice: () => RefundChoice,
): Preview {
  const preview = reactive<Preview>({ state: 'ready', amounts: previewAmounts(), ask })
  const { showFailure: tellFailure } = useAction()
  let newest = 0

  async function ask(): Promise<void> {
    const turn = ++newest
    const counts = (): boolean => turn === newest && page.isOpen
    const body = choice()
    preview.state = 'running'
    try {
      const reply = body.items.length ? (await $api.order.calculationApplyRefundMoney(body)).data : {}
      if (!counts()) return
      preview.amounts = previewAmounts(reply)
      preview.state = 'ready'
      const warning = reply.pt_refund_address_error
      if (Number(warning?.pt_refund_address_error))
        void page.alert({ title: '温馨提示', content: warning?.error_msg, confirmText: '我已知晓' })
    } catch (thrown) {
      if (counts()) await fail(toRequestError(thrown))
    }
  }

  async function fail(error: RequestError): Promise<void> {
    const { status, msg } = error
    preview.state = 'failed'
    if (status === pageState.noLogin) return tellFailure(error)
    if (status === REFUSED) {
      if ((await page.alert({ title: '提示', content: msg })) === 'confirm') page.close()
      return
    }
    // It can fail again and again, and not every phone has a back key that leaves the dialog.
    const retry = { title: '提示', content: '当前退款金额计算失败，请重新计算！' }
    if ((await page.confirm(retry)) === 'confirm') void ask()
  }

  return preview
}
