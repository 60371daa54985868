/**
 * The orders that Alipay was asked to take money for, and of which it has said neither yes nor no. Kept on the phone, since
 * that may end the app while Alipay is open.
 */
import { storageKey } from '@/common/config'
import { keyed } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import type { Id } from '@/project/records/common'

const KEY = storageKey('alipay_confirming')
const KEPT_MS = 30 * 60 * 1000

/** By order id, when Alipay was opened. */
const recent = () =>
  Object.entries(stored<Record<string, number>>(KEY, keyed('number'))).filter(
    ([, since]) => since > Date.now() - KEPT_MS,
  )

export const isConfirming = (ids: Id[]): boolean => recent().some(([id]) => ids.map(String).includes(id))

export function noteConfirming(ids: Id[], isOpen: boolean): void {
  const others = recent().filter(([id]) => !ids.map(String).includes(id))
  const these = isOpen ? ids.map((id) => [String(id), Date.now()] as const) : []
  storage.set(KEY, Object.fromEntries([...others, ...these]))
}
