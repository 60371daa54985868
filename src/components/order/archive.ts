import { Format } from '@/common/date'

export const FIRST_MONTH = '2021-05'

/** The newest month in the archive, "yyyy-MM". Orders are archived after half a year. */
export const newestArchivedMonth = (now: Date): string =>
  Format(new Date(now.getFullYear(), now.getMonth() - 6), 'yyyy-MM')
