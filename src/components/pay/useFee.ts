import { ref, type Ref } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { pay, payType } from '@/common/pay'
import { usePageContext, useSheet } from '@/platform'
import { $user } from '@/project/user'
import { createRecharge } from './recharge'

export interface Fee {
  /** From `payFee` until its `charge` has ended; meanwhile no other payment starts. */
  paying: Readonly<Ref<boolean>>
  /**
   * Opens the pay sheet for an amount in yuan. `charge` is the call that takes the fee from the wallet, as a rule a
   * `submit`: it runs at once for the wallet, and for Alipay once the wallet has been recharged with the amount.
   */
  payFee(amount: number, charge: () => Promise<unknown>): Promise<void>
}

/** The pay sheet's `type` that lists the wallet and Alipay. */
const BOTH_WAYS = 1

/** Fees are always taken from the wallet. */
export function useFee(): Fee {
  const page = usePageContext()
  const openSheet = useSheet()
  const paying = ref(false)

  async function masked<Reply>(reply: Promise<Reply>): Promise<Reply> {
    page.showLoading()
    return reply.finally(() => page.hideLoading())
  }

  function fail(error: unknown): false {
    showError(toRequestError(error).msg)
    return false
  }

  async function recharge(amount: number, isWanted: () => boolean): Promise<boolean> {
    const { data } = await masked(createRecharge(amount, page.route))
    if (!isWanted()) return false
    await pay.paymentWay(payType.alipay, data)
    return true
  }

  /** Is the fee to be taken? A failed recharge leaves the sheet open for another try. */
  async function agree(amount: number): Promise<boolean> {
    const wallet = await masked($user.reloadUserWalletInfo())
    let isOpen = true
    let recharging: Promise<boolean> | undefined

    const agreed = await openSheet<true>(
      () => import('../zrview-ui/components/zr-pay/zr-pay.vue'),
      (answer) => ({
        type: BOTH_WAYS,
        amount,
        balanceAmount: wallet.accountBalance,
        async onConfirm(choice: { payType: number }) {
          if (recharging) return
          if (choice.payType === payType.wallet) return answer(true)
          recharging = recharge(amount, () => isOpen).catch(fail)
          if (await recharging) answer(true)
          else recharging = undefined
        },
      }),
    )
    isOpen = false
    // What was paid in Alipay is for this fee, also when sheet or page were closed meanwhile.
    return agreed ?? recharging ?? false
  }

  async function payFee(amount: number, charge: () => Promise<unknown>): Promise<void> {
    if (paying.value || !page.isOpen) return
    paying.value = true
    try {
      if (await agree(amount)) await charge()
    } catch (error) {
      fail(error)
    } finally {
      paying.value = false
    }
  }

  return { paying, payFee }
}
