/** Damages replies as a faulty server would. The same seed always damages the same fields. */
import { isRecord } from '@/common/shape'

type Random = () => number

/** Returns random numbers from 0 to 1, the same ones for the same seed. */
function randomFrom(seed: string): Random {
  let state = 0
  for (const letter of seed) state = Math.imul(state ^ letter.charCodeAt(0), 0x01000193)
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

/** The value in other types. */
function retyped(value: unknown): unknown[] {
  if (Array.isArray(value)) return [{ ...value }, [null, ...value]]
  if (isRecord(value)) return [[], Object.values(value)]
  if (typeof value === 'string') return [Number(value) || value.length]
  return [String(value)]
}

/** How many rows of a list are kept. More would only take longer to render. */
const ROWS = 5

/** Returns a copy in which fields are null, missing, empty or of another type. `chance` is that of each field, from 0 to 1. */
export function damaged(value: unknown, seed: string, chance: number): unknown {
  const random = randomFrom(seed)
  const damageField = (field: unknown): unknown => {
    if (random() < chance) {
      const choice = [null, undefined, '', ...retyped(field)]
      return choice[Math.floor(random() * choice.length)]
    }
    return copy(field)
  }
  const copy = (whole: unknown): unknown => {
    if (Array.isArray(whole)) return whole.slice(0, ROWS).map(damageField)
    if (!isRecord(whole)) return whole
    return Object.fromEntries(Object.entries(whole).map(([name, field]) => [name, damageField(field)]))
  }
  return copy(value)
}
