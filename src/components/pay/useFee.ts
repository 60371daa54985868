import { ref, type Ref } from 'vue'
import { toRequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { payType } from '@/common/pay'
import { useAction } from '@/composables/useAction'
import { usePageContext, useSheet } from '@/platform'
import { $user } from '@/project/user'
import { isRechargePending, rechargeByAlipay, walletRecords } from './recharge'

export interface Fee {
  /** The pay sheet or Alipay is open. Until it closes, no other payment can start. */
  paying: Readonly<Ref<boolean>>
  /**
   * Opens the pay sheet for an amount in yuan, and returns whether the user has agreed to pay. It charges nothing: it is
   * the `confirm` of an action for which the server charges the wallet. If the user chooses Alipay, the wallet is
   * recharged with the amount first. Without an amount a toast is shown instead.
   */
  confirmPayment(amount: number | undefined): Promise<boolean>
}

/** The ways to pay on the sheet. Alipay is not offered while it is still confirming an earlier payment. */
const bothWays = { type: 1 }
const walletOnly = { type: 2, text: '支付宝付款确认中，到账后可用余额支付' }

/** For actions that cost a fee. The server takes fees from the wallet only. */
export function useFee(): Fee {
  const page = usePageContext()
  const openSheet = useSheet()
  const { showFailure } = useAction()
  const paying = ref(false)

  async function withMask<Reply>(reply: Promise<Reply>): Promise<Reply> {
    page.showLoading()
    return reply.finally(() => page.hideLoading())
  }

  /** After a refused or cancelled recharge the sheet stays open for another try. */
  async function openPaySheet(amount: number): Promise<boolean> {
    const wallet = await withMask($user.reloadUserWalletInfo())
    let isOpen = true
    let recharging: Promise<boolean> | undefined

    const hasAgreed = await openSheet<boolean>(
      () => import('../zrview-ui/components/zr-pay/zr-pay.vue'),
      (answer) => ({
        ...(isRechargePending(wallet) ? walletOnly : bothWays),
        amount,
        balanceAmount: wallet.accountBalance,
        async onConfirm(choice: { payType: number }) {
          if (recharging) return
          if (choice.payType === payType.wallet) return answer(true)
          recharging = withMask(rechargeByAlipay(amount, page, () => isOpen)).catch((thrown: unknown) => {
            const error = toRequestError(thrown)
            if (error.isUnanswered) answer(false)
            void showFailure(error, walletRecords)
            return false
          })
          if (await recharging) answer(true)
          else recharging = undefined
        },
      }),
    )
    isOpen = false
    // If the sheet was closed while Alipay was open, a payment there still counts.
    return hasAgreed ?? recharging ?? false
  }

  async function confirmPayment(amount: number | undefined): Promise<boolean> {
    if (amount === undefined) {
      showMessage('费用获取失败，请稍后再试！')
      return false
    }
    if (paying.value || !page.isOpen) return false
    paying.value = true
    return openPaySheet(amount).finally(() => (paying.value = false))
  }

  return { paying, confirmPayment }
}
