/*
 * Compares the wallets before and after a transfer; both balances must match, and a missing wallet
 * gives false.
 */
import { add, compare, subtract } from '@/common/money'
import type { UserWallet } from '@/project/records/user'
import { transferDirection, type TransferDirection } from '@/project/records/warehouse'

/** Whether the balances differ by exactly this transfer. */
export function isTransferDone(
  amountYuan: number,
  direction: TransferDirection,
  before?: UserWallet,
  now?: UserWallet,
): boolean {
  if (!before || !now) return false
  // For 5 yuan out this is -5: the cloud balance must fall by 5, the account balance rise by 5.
  const toCloudYuan = direction === transferDirection.in ? amountYuan : -amountYuan
  return (
    compare(now.cloudBalance, add(before.cloudBalance, toCloudYuan)) === 0 &&
    compare(now.accountBalance, subtract(before.accountBalance, toCloudYuan)) === 0
  )
}
