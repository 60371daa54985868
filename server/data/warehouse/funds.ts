import { refuse } from '../../reply'
import { DAY, now } from '../clock'
import { type Owner, ownList } from '../owner'

/** A change of the cloud warehouse's balance. */
export interface FundsMove {
  type: string
  /** Fen; negative when money is paid. */
  amount: number
  note: string
  time: number
}

const move = (type: string, amount: number, note: string, days: number): FundsMove => ({
  type,
  amount,
  note,
  time: now() - days * DAY,
})

/** Newest first. The sum for the demo account is its balance in the cloud warehouse. */
export const fundsOf = ownList(() => [
  move('费用退回', 12_60, '出库操作费减免', 3),
  move('出库操作费', -12_60, '出库42件', 6),
  move('入库费退回', 19_00, '', 12),
  move('入库操作费', -19_00, '入库190件', 18),
  move('余额转入', 320_00, '', 21),
])

/** Changes the balance of the cloud warehouse and adds a record. Refuses if it would become negative. */
export function bookCloud(owner: Owner, type: string, amount: number, note = '') {
  const { wallet } = owner.user
  if (wallet.cloud + amount < 0) refuse('云仓余额不足')
  wallet.cloud += amount
  fundsOf(owner).unshift({ type, amount, note, time: now() })
}
