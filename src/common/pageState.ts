export type PageCode =
  'success' | 'nodata' | 'nologin' | 'data_err' | 'developing' | 'power_err' | 'network_err' | 'system_err'

/** The values of `pageStatus` with a meaning of their own. Values from 1 on are a count of rows. */
export const pageState = { noLogin: -1, noData: 0, dataError: -2, developing: -999, noRight: -1001 } as const

const words: Record<number, PageCode> = {
  [pageState.noData]: 'nodata',
  [pageState.noLogin]: 'nologin',
  [pageState.dataError]: 'data_err',
  [pageState.developing]: 'developing',
  [pageState.noRight]: 'power_err',
}

/** Which panel a page shows for its status: a count of rows, one of `pageState`, or the `status` of a failed call. */
export function toPageCode(status: number): PageCode {
  if (status >= 1) return 'success'
  if (status <= -10000) return 'network_err'
  return words[status] ?? 'system_err'
}
