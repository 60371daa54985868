/**
 * The orders whose payment has begun and is not known to have succeeded or failed. Stored, since the phone may end the
 * app while Alipay is open.
 */
import { storageKey } from '@/common/config'
import { CONFIRMING_MS } from '@/common/pay'
import { keyed } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import type { Id } from '@/project/records/common'
import type { PaymentResult } from './payment'

const KEY = storageKey('payment_confirming')

/** Order ids, each with the time in ms when its payment began. */
const pendingEntries = () =>
  Object.entries(stored<Record<string, number>>(KEY, keyed('number'))).filter(
    ([, since]) => since > Date.now() - CONFIRMING_MS,
  )

export const isPaymentPending = (ids: Id[]): boolean =>
  pendingEntries().some(([id]) => ids.map(String).includes(id))

function setPending(ids: Id[], isPending: boolean): void {
  const others = pendingEntries().filter(([id]) => !ids.map(String).includes(id))
  const these = isPending ? ids.map((id) => [String(id), Date.now()] as const) : []
  storage.set(KEY, Object.fromEntries([...others, ...these]))
}

/** Calls `pay`. The orders stay pending if its result is unknown, or if an earlier payment is still pending. */
export async function trackPayment(
  ids: Id[],
  pay: () => Promise<PaymentResult[] | undefined>,
): Promise<PaymentResult[] | undefined> {
  const wasPending = isPaymentPending(ids)
  setPending(ids, true)
  let results: PaymentResult[] | undefined
  try {
    return (results = await pay())
  } finally {
    if (!wasPending && !results?.includes('unknown')) setPending(ids, false)
  }
}
