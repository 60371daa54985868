import { toMoney, type Amount } from '@/common/money'
import { hasText, MISSING } from '@/common/shown'

export interface ShownPrice {
  /** Without its sign. */
  text: string
  negative: boolean
  /** No amount, but words such as those for a hidden price. */
  isWords: boolean
}

/** A missing amount is never shown as 0, and what is not one number (a range, say) is shown as it came. */
export function shownPrice(value: Amount, raw = false): ShownPrice {
  const given = String(value).trim()
  if (!hasText(value) || !given) return { text: MISSING, negative: false, isWords: false }
  const isNumber = typeof value === 'number' || /^-?\d[\d,]*(\.\d*)?$/.test(given)
  if (!isNumber) return { text: given, negative: false, isWords: !/^\d/.test(given) }
  const text = raw ? given : toMoney(value)
  return {
    text: text.replace(/^-/, ''),
    negative: text.startsWith('-') && /[1-9]/.test(text),
    isWords: false,
  }
}
