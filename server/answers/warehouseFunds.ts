/*
 * Moves money between the member's wallet and the cloud warehouse and lists the warehouse's flows.
 * Amounts arrive and leave in yuan but are booked in fen, so a stored 1234 is listed as 12.34.
 */
import { timeText } from '../data/clock'
import { fen, walletChange } from '../data/wallet'
import { bookCloud, fundsOf } from '../data/warehouse/funds'
import { nextId } from '../data/warehouse/site'
import { isWithin } from '../filters'
import { ok, refuse, totalled } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/erpUserCloudFlows'

/**
 * 12.34 becomes 1234 and divides back to the same number, so it passes. 12.345 does not survive
 * the way there and back and is refused, and so is NaN, which equals nothing.
 */
function amountOf({ number }: MemberCall) {
  const yuan = number('amount')
  if (yuan < 1) refuse('转账金额最少为1元')
  return fen(yuan) / 100 === yuan ? fen(yuan) : refuse('金额最多两位小数')
}

/** The cloud warehouse's balance. Book the paying side first: it refuses when its balance is too low. */
export const warehouseFunds: Group = ({ member }) => {
  member('POST', `${PATH}/getList`, (call) => {
    const rows = fundsOf(call)
      .filter(({ time }) => isWithin(call.text('create_time'), time))
      .map(({ type, amount, note, time }) => ({
        type,
        amount: amount / 100,
        note,
        create_time: timeText(time),
      }))
    return totalled(rows, call)
  })

  member('POST', `${PATH}/addCloudBalance`, (call) => {
    const amount = amountOf(call)
    // Moving 5 yuan in books -500 here and 500 in the cloud.
    call.user.wallet.book(walletChange.cloud, -amount, `Y${nextId(call)}`)
    bookCloud(call, '余额转入', amount)
    return ok({}, '转入成功')
  })

  member('POST', `${PATH}/decCloudBalance`, (call) => {
    const amount = amountOf(call)
    bookCloud(call, '余额转出', -amount)
    call.user.wallet.book(walletChange.cloud, amount, `Y${nextId(call)}`)
    return ok({}, '转出成功')
  })
}
