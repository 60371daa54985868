import { config, storageKey } from '@/common/config'
import { outcomeOf } from '@/common/errors'
import { lookUp } from '@/common/lookUp'
import { add, compare } from '@/common/money'
import { pay, payType } from '@/common/pay'
import { stored } from '@/common/stored'
import type { PlaceToCheck } from '@/composables/useAction'
import { openPage, storage, type PageContext } from '@/platform'
import { $api } from '@/project/api'
import { isSameId, type Id, type Money } from '@/project/records/common'
import type { UserWallet } from '@/project/records/user'
import { $user } from '@/project/user'

/** A recharge of which Alipay has said neither yes nor no. Kept on the phone, since that may end the app meanwhile. */
interface OpenRecharge {
  user: Id | undefined
  since: number
  /** What the wallet holds once the money has come. */
  balance: number
}

const KEY = storageKey('recharge_confirming')
const KEPT_MS = 30 * 60 * 1000
/** Alipay reports a payment to the server some seconds later than to the phone. */
const LOOKS_AFTER_MS = [0, 2000, 3000]

export const walletRecords: PlaceToCheck = {
  text: '查看余额明细',
  open: () => openPage('/pages/mine/wallet/record/record'),
}

/** Is Alipay still confirming the last recharge? This wallet has just been loaded. */
export function isConfirming({ accountBalance }: UserWallet): boolean {
  const { user, since, balance } = stored<OpenRecharge>(KEY, { since: 'number', balance: 'number' })
  const isOpen =
    isSameId(user, $user.getUser()?.id) &&
    since > Date.now() - KEPT_MS &&
    compare(accountBalance, balance) < 0
  if (!isOpen) storage.remove(KEY)
  return isOpen
}

/**
 * Has Alipay recharge the wallet, behind the mask of this page. False when nobody waits for it any more by the time the
 * payment is ready.
 */
export async function recharge(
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
  storage.set(KEY, { user: $user.getUser()?.id, since: Date.now(), balance } satisfies OpenRecharge)
  const outcome = await outcomeOf(() => pay.paymentWay(payType.alipay, data))
  if (outcome.kind !== 'unknown') storage.remove(KEY)
  if (outcome.kind === 'done') return true
  if (outcome.kind === 'refused') throw outcome.error
  // The way back from Alipay has taken it away.
  page.showLoading()
  const hasCome = async () => !isConfirming(await $user.reloadUserWalletInfo()) || undefined
  if (await lookUp(hasCome, LOOKS_AFTER_MS)) return true
  throw outcome.error
}
