import { askUntilKnown } from '@/common/askUntilKnown'
import { config, storageKey } from '@/common/config'
import { outcomeOf } from '@/common/errors'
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

/** The user's last recharge, unless its result is known or it was long ago. */
function unclearRecharge(): PendingRecharge | undefined {
  const last = stored<PendingRecharge>(KEY, { since: 'number', balance: 'number' })
  const isRecent = last.since > Date.now() - CONFIRMING_MS
  return isRecent && isSameId(last.user, $user.getUser()?.id) ? last : undefined
}

/**
 * Whether Alipay is still confirming the last recharge, judged by the balance that has just been loaded. Once the money has
 * arrived, the recharge is forgotten: the user may spend it.
 */
export function isRechargePending({ accountBalance }: UserWallet): boolean {
  const unclear = unclearRecharge()
  const isPending = unclear !== undefined && compare(accountBalance, unclear.balance) < 0
  if (!isPending) storage.remove(KEY)
  return isPending
}

/**
 * After a recharge without a result, asks before the next one: the last may have been paid. If it has arrived meanwhile,
 * asks once more, since the user may still believe that it has failed.
 */
export async function mayRecharge(
  page: Pick<Page, 'confirm' | 'showLoading' | 'hideLoading'>,
): Promise<boolean> {
  if (!unclearRecharge()) return true
  page.showLoading()
  const isPending = isRechargePending(await $user.reloadUserWalletInfo().finally(page.hideLoading))
  const state = isPending ? '仍在等待支付宝确认，可能已付款成功' : '已到账'
  const content = `上次充值${state}。确定要再次充值吗？`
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
  // A reply that comes too late must not forget the recharge: by then, the user has been told that its result is unknown.
  const hasArrived = async () =>
    compare((await $user.reloadUserWalletInfo()).accountBalance, balance) >= 0 || undefined
  if (!(await askUntilKnown(hasArrived, ARRIVAL_PAUSES_MS))) throw outcome.error
  storage.remove(KEY)
  return true
}
