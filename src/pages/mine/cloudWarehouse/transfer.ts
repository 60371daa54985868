import { add, compare, subtract } from '@/common/money'
import type { UserWallet } from '@/project/records/user'
import { transferDirection, type TransferDirection } from '@/project/records/warehouse'

/** Has just this amount left one balance and come to the other? */
export function hasMoved(
  amount: number,
  direction: TransferDirection,
  before?: UserWallet,
  now?: UserWallet,
): boolean {
  if (!before || !now) return false
  const toCloud = direction === transferDirection.in ? amount : -amount
  return (
    compare(now.cloudBalance, add(before.cloudBalance, toCloud)) === 0 &&
    compare(now.accountBalance, subtract(before.accountBalance, toCloud)) === 0
  )
}
