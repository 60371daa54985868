import { askUntilKnown } from '@/common/askUntilKnown'
import { config, storageKey } from '@/common/config'
import { outcomeOf } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { add, compare } from '@/common/money'
import { ARRIVAL_PAUSES_MS, CONFIRMING_MS, pay, payType } from '@/common/pay'
import { stored } from '@/common/stored'
import type { PlaceToCheck } from '@/composables/useAction'
import type { Page } from '@/composables/usePage'
import { storage, type PageContext } from '@/platform'
import { $api } from '@/project/api'
import { isSameId, type Id, type Money } from '@/project/records/common'
import type { UserWallet } from '@/project/records/user'
import { navigateTo, router } from '@/project/router'
import { $user } from '@/project/user'

/** A recharge that Alipay hasn't confirmed yet. Stored, since the phone may end the app while Alipay is open. */
interface PendingRecharge {
  user: Id | undefined
  /** When it began, in ms. */
  since: number
  /** The wallet's balance in yuan once the money has arrived. */
  balance: number
}

const KEY = storageKey('recharge_confirming')

export const walletRecords: PlaceToCheck = {
  text: '查看余额明细',
  open: () => navigateTo(router.ZRMineWalletRecordPage),
}

/** Whether Alipay is still confirming the last recharge, judged by the balance that has just been loaded. */
export function isRechargePending({ accountBalance }: UserWallet): boolean {
  const { user, since, balance } = stored<PendingRecharge>(KEY, { since: 'number', balance: 'number' })
  const isPending =
    isSameId(user, $user.getUser()?.id) &&
    since > Date.now() - CONFIRMING_MS &&
    compare(accountBalance, balance) < 0
  if (!isPending) storage.remove(KEY)
  return isPending
}

/** Asks before another recharge as long as Alipay hasn't confirmed the last one: that may have been paid. */
export async function mayRecharge(
  page: Pick<Page, 'confirm' | 'showLoading' | 'hideLoading'>,
): Promise<boolean> {
  const known = $user.getUserWallet()
  if (known && !isRechargePending(known)) return true
  page.showLoading()
  const wallet = await $user.reloadUserWalletInfo().finally(page.hideLoading)
  if (!isRechargePending(wallet)) {
    // The user may still believe that it has failed. Without a known balance there may have been none.
    if (known) showMessage('上次充值已到账！')
    return true
  }
  const content = '上次充值仍在等待支付宝确认，可能已付款成功。确定要再次充值吗？'
  return (await page.confirm({ title: '充值提示', content, confirmText: '再次充值' })) === 'confirm'
}

/**
 * Recharges the wallet through Alipay. Throws if that fails. Returns false if `isWanted` is false by the time Alipay is
 * to be opened: the user has left.
 */
export async function rechargeByAlipay(
  amount: Money,
  page: Pick<PageContext, 'route' | 'showLoading'>,
  isWanted: () => boolean,
): Promise<boolean> {
  const return_url = `${config.getProjectInfo().data.m_url}/${page.route}`
  const [{ data }, { accountBalance }] = await Promise.all([
    $api.utils.alipayRecharge({ amount, type: config.projectPlatform(), return_url }),
    $user.reloadUserWalletInfo(),
  ])
  if (!isWanted()) return false

  const balance = add(accountBalance, amount)
  storage.set(KEY, { user: $user.getUser()?.id, since: Date.now(), balance } satisfies PendingRecharge)
  const outcome = await outcomeOf(() => pay.paymentWay(payType.alipay, data))
  if (outcome.kind !== 'unknown') storage.remove(KEY)
  if (outcome.kind === 'done') return true
  if (outcome.kind === 'refused') throw outcome.error
  // Coming back from Alipay has hidden the mask.
  page.showLoading()
  const hasArrived = async () => !isRechargePending(await $user.reloadUserWalletInfo()) || undefined
  if (await askUntilKnown(hasArrived, ARRIVAL_PAUSES_MS)) return true
  throw outcome.error
}
