import { toMoney, type Amount } from '@/common/money'
import { hasText, MISSING } from '@/common/shown'

export interface ShownPrice {
  /** The amount without a minus. */
  text: string
  negative: boolean
  /** Words instead of an amount: guests see "登录后查看" instead of a price. */
  isWords: boolean
}

/**
 * What to show for an amount: "--" if there is none, and anything but a single number (a price range) as it is. `raw`
 * keeps the server's decimal places.
 */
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
