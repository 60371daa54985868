import { utils } from '@/common/utils'

/** As the platforms count: 2 for a Chinese character, 1 for a Latin one. */
export const { getTextLength } = utils

/** The characters of `a` that occur anywhere in `b`, in percent of the longer text. Not symmetric. */
export function getStringSimilarity(a: string, b: string): number {
  const shared = a.split('').filter((character) => b.includes(character)).length
  return shared === 0 ? 0 : (shared * 100) / Math.max(a.length, b.length)
}

/** Takes the first entry that fits out of a pool. */
export function takeFrom<Entry>(pool: Entry[], fits: (entry: Entry) => boolean): Entry | undefined {
  const index = pool.findIndex(fits)
  return index < 0 ? undefined : pool.splice(index, 1)[0]
}
