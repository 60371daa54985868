import { yuan } from './wallet'

/** Orders that an outside payment service is asked to take money for; what was bought is booked when it reports. */
export class Payments {
  private readonly waiting = new Map<string, () => void>()
  private count = 0

  /**
   * The order text that the phone hands to the payment service. Whoever stands in for that service asks for
   * `notify_url` once the money is there.
   */
  order(subject: string, amount: number, origin: string, paid: () => void) {
    this.count += 1
    const out_trade_no = `P${String(this.count).padStart(8, '0')}`
    this.waiting.set(out_trade_no, paid)
    const notify_url = `${origin}/api/platform/pay/notify?out_trade_no=${out_trade_no}`
    return new URLSearchParams({ subject, total_amount: yuan(amount), out_trade_no, notify_url }).toString()
  }

  /** Reports may come twice; the second changes nothing. */
  settle(out_trade_no: string) {
    this.waiting.get(out_trade_no)?.()
    this.waiting.delete(out_trade_no)
  }
}

export const makePayments = () => new Payments()
