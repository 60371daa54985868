/** Used by several files of this folder. */

/** 0 domestic, 1 international. */
export type MobileType = number

/** The path for saving a form: with `kind` 0 it adds a record, otherwise it changes one. See `editType`. */
export const addOrEdit = (family: string, kind: number | string) =>
  `${family}/${Number(kind) === 0 ? 'add' : 'edit'}`
