/** Replies as a careless server sends them. The same seed spoils the same fields. */
import { isRecord } from '@/common/shape'

type Random = () => number

/** Numbers from 0 up to 1. */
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

/** The same in another type, as far as it has one. */
function retyped(value: unknown): unknown[] {
  if (Array.isArray(value)) return [{ ...value }, [null, ...value]]
  if (isRecord(value)) return [[], Object.values(value)]
  if (typeof value === 'string') return [Number(value) || value.length]
  return [String(value)]
}

/** More of them would only take longer to draw. */
const ROWS = 5

/** A copy of the value in which every field has this chance, from 0 to 1, to be null, missing, empty or of another type. */
export function damaged(value: unknown, seed: string, chance: number): unknown {
  const random = randomFrom(seed)
  const spoil = (field: unknown): unknown => {
    if (random() < chance) {
      const choice = [null, undefined, '', ...retyped(field)]
      return choice[Math.floor(random() * choice.length)]
    }
    return copy(field)
  }
  const copy = (whole: unknown): unknown => {
    if (Array.isArray(whole)) return whole.slice(0, ROWS).map(spoil)
    if (!isRecord(whole)) return whole
    return Object.fromEntries(Object.entries(whole).map(([name, field]) => [name, spoil(field)]))
  }
  return copy(value)
}
