import { ref, type Ref } from 'vue'
import { toRequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { payType } from '@/common/pay'
import { useAction } from '@/composables/useAction'
import { usePageContext, useSheet } from '@/platform'
import { $user } from '@/project/user'
import { isConfirming, recharge, walletRecords } from './recharge'

export interface Fee {
  /** The pay sheet or Alipay is open; meanwhile no other payment starts. */
  paying: Readonly<Ref<boolean>>
  /**
   * Has the user pay an amount in yuan: the `ask` of the action that takes it from the wallet. For Alipay the wallet is
   * recharged with the amount first. False when he has not paid. Nobody pays an amount that the server hasn't told.
   */
  payFee(amount: number | undefined): Promise<boolean>
}

/** What the pay sheet offers. While Alipay confirms a payment it is not asked for another one. */
const bothWays = { type: 1 }
const walletOnly = { type: 2, text: '支付宝付款确认中，到账后可用余额支付' }

/** Fees are always taken from the wallet. */
export function useFee(): Fee {
  const page = usePageContext()
  const openSheet = useSheet()
  const { showFailure: tellFailure } = useAction()
  const paying = ref(false)

  async function masked<Reply>(reply: Promise<Reply>): Promise<Reply> {
    page.showLoading()
    return reply.finally(() => page.hideLoading())
  }

  /** Is the fee to be taken? A failed recharge leaves the sheet open for another try. */
  async function agree(amount: number): Promise<boolean> {
    const wallet = await masked($user.reloadUserWalletInfo())
    let isOpen = true
    let recharging: Promise<boolean> | undefined

    const agreed = await openSheet<boolean>(
      () => import('../zrview-ui/components/zr-pay/zr-pay.vue'),
      (answer) => ({
        ...(isConfirming(wallet) ? walletOnly : bothWays),
        amount,
        balanceAmount: wallet.accountBalance,
        async onConfirm(choice: { payType: number }) {
          if (recharging) return
          if (choice.payType === payType.wallet) return answer(true)
          recharging = masked(recharge(amount, page, () => isOpen)).catch((thrown: unknown) => {
            const error = toRequestError(thrown)
            if (error.isUnanswered) answer(false)
            void tellFailure(error, walletRecords)
            return false
          })
          if (await recharging) answer(true)
          else recharging = undefined
        },
      }),
    )
    isOpen = false
    // What was paid in Alipay is for this fee, also when sheet or page were closed meanwhile.
    return agreed ?? recharging ?? false
  }

  async function payFee(amount: number | undefined): Promise<boolean> {
    if (amount === undefined) {
      showMessage('费用获取失败，请稍后再试！')
      return false
    }
    if (paying.value || !page.isOpen.value) return false
    paying.value = true
    return agree(amount).finally(() => (paying.value = false))
  }

  return { paying, payFee }
}
