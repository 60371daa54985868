/*
 * Keeps a user's money in whole fen and turns it into yuan texts for replies. `book` moves the
 * balance and logs the change in one step, and `withdraw` builds on it: it checks the request,
 * works out the fee, books the amount and then fills the fields that describe the pending
 * withdrawal. The record methods only read this state.
 */
import { walletChange as appChanges, withdrawalStatus } from '../../src/project/records/user'
import { refuse } from '../reply'
import { now, timeText } from './clock'

/** The app's table, with the changes that only this server needs. */
export const walletChange = { ...appChanges, cloud: 8, fee: 9, feeBack: 10 }
const typeNames: Record<number, string> = {
  [walletChange.recharge]: '充值',
  [walletChange.withdrawal]: '提现',
  [walletChange.payment]: '订单支付',
  [walletChange.refund]: '退款',
  [walletChange.cloud]: '云仓余额划转',
  [walletChange.fee]: '服务费',
  [walletChange.feeBack]: '费用退回',
}

interface Change {
  /** The order's id for payments and refunds, else some unique number. */
  oid: string
  type: number
  /** Fen; negative when money is paid. */
  amount: number
  balance: number
  /** Unix seconds. */
  time: number
}

export interface WithdrawalAccount {
  payType: number
  payTypeDesc: string
  payId: string
  payName: string
}

export interface Withdrawal {
  status: number
  statusDesc: string
  /** Fen. */
  amount: number
  service: number
  account: WithdrawalAccount
  createTime: string
}

export const yuan = (fen: number) => (fen / 100).toFixed(2)
/**
 * Rounds because the product of a decimal price may be slightly off: 19.99 * 100 gives
 * 1998.9999999999998, which must become 1999.
 */
export const fen = (amount: number) => Math.round(amount * 100)

/**
 * The digits after the underscore are the fen, so this is 5000 yuan.
 */
const MAX_WITHDRAWAL = 5000_00
const FREE_QUOTA = 1000_00
const SERVICE_PERCENT = 1

/** A user's money, in whole fen. */
export class Wallet {
  balance = 0
  /** Balance of the cloud warehouse. */
  cloud = 0
  /** Requested withdrawals that have not been paid out. */
  waiting = 0
  withdrawn = 0
  readonly changes: Change[] = []
  readonly accounts: WithdrawalAccount[] = [
    { payType: 1, payTypeDesc: '支付宝', payId: '', payName: '' },
    { payType: 2, payTypeDesc: '银行卡', payId: '', payName: '' },
  ]
  withdrawal?: Withdrawal

  /** Changes the balance and adds a record. Refuses a payment that exceeds the balance. All changes go through here. */
  book(type: number, amount: number, oid: string, time = now()) {
    if (!Number.isInteger(amount)) throw new Error(`Not whole fen: ${amount}`)
    // Checked before anything changes, so a refused payment leaves neither a new balance nor a
    // record.
    if (this.balance + amount < 0) refuse('余额不足，请先充值')
    this.balance += amount
    // Newest first, each with the balance that resulted from it.
    this.changes.unshift({ oid, type, amount, balance: this.balance, time })
  }

  withdraw(amount: number, payType: number) {
    const account = this.accounts.find((one) => one.payType === payType)
    if (!account?.payId) return refuse('请先绑定提现账号')
    if (this.waiting > 0) refuse('您有一笔提现正在处理中')
    // Written as a negation so that NaN is refused too.
    if (!(amount >= 100)) refuse('提现金额不能低于1元')
    if (amount > MAX_WITHDRAWAL) refuse(`单次提现最高${MAX_WITHDRAWAL / 100}元`)
    if (amount > this.balance) refuse('提现金额超出账号余额')
    // Only the part beyond what is left of the free quota is charged. With 800 yuan withdrawn
    // before, a request for 500 has 200 free and 300 charged, so the fee is 3 yuan. The inner
    // `Math.max` stops a used-up quota from going negative and raising the charged part above the
    // request.
    const charged = Math.max(0, amount - Math.max(0, FREE_QUOTA - this.withdrawn))
    const service = Math.round((charged * SERVICE_PERCENT) / 100)
    // Books the full amount, as the fee comes out of the payout and not the balance: of 500 yuan
    // with a fee of 3, 497 arrive. It comes before the fields below because it can still throw,
    // for example on a fraction of a fen.
    this.book(walletChange.withdrawal, -amount, `T${now()}`)
    this.waiting = amount
    this.withdrawn += amount
    const createTime = timeText(now())
    // Replaces the previous request. The account is copied, so that editing it later doesn't alter
    // this one.
    this.withdrawal = {
      status: withdrawalStatus.waiting,
      statusDesc: '等待打款',
      amount,
      service,
      account: { ...account },
      createTime,
    }
  }

  balanceRecord() {
    return {
      accountBalance: yuan(this.balance),
      cloudBalance: yuan(this.cloud),
      dtxBalance: yuan(this.waiting),
    }
  }

  changeRecords(type: number) {
    // Type 0 selects the changes of all types.
    return this.changes
      .filter((change) => !type || change.type === type)
      .map(({ oid, type: kind, amount, balance, time }) => ({
        oid,
        type: kind,
        typeDesc: typeNames[kind],
        amount: yuan(amount),
        balance: yuan(balance),
        createTime: time,
      }))
  }

  accountRecords() {
    return this.accounts.map((account) => ({
      ...account,
      isDef: account.payType === 1 ? 1 : 0,
      maxAmount: MAX_WITHDRAWAL / 100,
      serviceBl: SERVICE_PERCENT,
      mfServiceMoney: FREE_QUOTA / 100,
      totalMoney: this.withdrawn / 100,
    }))
  }

  withdrawalRecord() {
    if (!this.withdrawal) return {}
    const { status, statusDesc, amount, service, account, createTime } = this.withdrawal
    return {
      status,
      statusDesc,
      applyAmount: yuan(amount),
      arrivalAmount: yuan(amount - service),
      serviceAmount: yuan(service),
      payTypeDesc: account.payTypeDesc,
      name: account.payName,
      identity: account.payId,
      rejectMsg: '',
      retError: '',
      createTime,
      txTime: '',
    }
  }
}
