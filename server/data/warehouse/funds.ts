import { refuse } from '../../reply'
import { DAY, now } from '../clock'
import { type Owner, ownList } from '../owner'

export interface FundsMove {
  type: string
  /** Fen; below 0 when money leaves. */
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

/** The newest first. The demo account's add up to its cloud balance. */
export const fundsOf = ownList(() => [
  move('费用退回', 12_60, '出库操作费减免', 3),
  move('出库操作费', -12_60, '出库42件', 6),
  move('入库费退回', 19_00, '', 12),
  move('入库操作费', -19_00, '入库190件', 18),
  move('余额转入', 320_00, '', 21),
])

/** The one way in which the cloud balance moves: it leaves a record, and never falls below 0. */
export function bookCloud(owner: Owner, type: string, amount: number, note = '') {
  const { wallet } = owner.user
  if (wallet.cloud + amount < 0) refuse('云仓余额不足')
  wallet.cloud += amount
  fundsOf(owner).unshift({ type, amount, note, time: now() })
}
