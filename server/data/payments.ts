import { yuan } from './wallet'

/** Payments through an outside payment service. Each is booked when the service reports it. */
export class Payments {
  private readonly waiting = new Map<string, () => void>()
  private count = 0

  /**
   * Returns the text that the app passes to the payment service. The service requests `notify_url` after the payment,
   * and `onPaid` is called. `amount` is in fen.
   */
  create(subject: string, amount: number, origin: string, onPaid: () => void) {
    this.count += 1
    const out_trade_no = `P${String(this.count).padStart(8, '0')}`
    this.waiting.set(out_trade_no, onPaid)
    const notify_url = `${origin}/api/platform/pay/notify?out_trade_no=${out_trade_no}`
    return new URLSearchParams({ subject, total_amount: yuan(amount), out_trade_no, notify_url }).toString()
  }

  /** The payment service may report a payment twice. The second report does nothing. */
  confirm(out_trade_no: string) {
    this.waiting.get(out_trade_no)?.()
    this.waiting.delete(out_trade_no)
  }
}

export const makePayments = () => new Payments()
