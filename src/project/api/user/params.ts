/** What the calls of several features share. */

/** 0 domestic, 1 international. */
export type MobileType = number

/** Forms that add a record when `kind` is 0 and change one otherwise; pages may hand it over as their query's text. */
export const addOrEdit = (family: string, kind: number | string) =>
  `${family}/${Number(kind) === 0 ? 'add' : 'edit'}`
