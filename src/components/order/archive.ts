import { Format } from '@/common/date'

/** The details' query `type` for an archived order. */
export const ARCHIVED = 10

export const FIRST_MONTH = '2021-05'

/** Orders go to the archive after half a year: its newest month, "yyyy-MM". */
export const newestArchivedMonth = (now: Date): string =>
  Format(new Date(now.getFullYear(), now.getMonth() - 6), 'yyyy-MM')
