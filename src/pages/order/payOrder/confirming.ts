/**
 * The orders whose payment has begun and has neither succeeded nor failed yet. Kept on the phone, since that may end the
 * app while Alipay is open.
 */
import { storageKey } from '@/common/config'
import { keyed } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import type { Id } from '@/project/records/common'
import type { End } from './payment'

const KEY = storageKey('payment_confirming')
const KEPT_MS = 30 * 60 * 1000

/** By order id, when the payment began. */
const recent = () =>
  Object.entries(stored<Record<string, number>>(KEY, keyed('number'))).filter(
    ([, since]) => since > Date.now() - KEPT_MS,
  )

export const isConfirming = (ids: Id[]): boolean => recent().some(([id]) => ids.map(String).includes(id))

function note(ids: Id[], isOpen: boolean): void {
  const others = recent().filter(([id]) => !ids.map(String).includes(id))
  const these = isOpen ? ids.map((id) => [String(id), Date.now()] as const) : []
  storage.set(KEY, Object.fromEntries([...others, ...these]))
}

/** Pays them. They stay noted while the end is unknown, also that of an earlier payment. */
export async function confirming(
  ids: Id[],
  pay: () => Promise<End[] | undefined>,
): Promise<End[] | undefined> {
  const isAgain = isConfirming(ids)
  note(ids, true)
  let ends: End[] | undefined
  try {
    return (ends = await pay())
  } finally {
    if (!isAgain && !ends?.includes('unknown')) note(ids, false)
  }
}
