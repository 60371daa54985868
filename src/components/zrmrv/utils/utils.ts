import { utils } from '@/common/utils'

/** A text's length as the platforms count it: 2 for a Chinese character, 1 for a Latin one. */
export const { getTextLength } = utils

/** How many characters of `a` occur anywhere in `b`, in percent of the longer text's length. */
export function getStringSimilarity(a: string, b: string): number {
  const shared = a.split('').filter((character) => b.includes(character)).length
  return shared === 0 ? 0 : (shared * 100) / Math.max(a.length, b.length)
}

/** Removes the first matching entry from the pool, and returns it. */
export function takeFrom<Entry>(pool: Entry[], matches: (entry: Entry) => boolean): Entry | undefined {
  const index = pool.findIndex(matches)
  return index < 0 ? undefined : pool.splice(index, 1)[0]
}
