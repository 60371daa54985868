/** Used by several files of this folder. */
import { editType } from '../../records/common'

/** 0 domestic, 1 international. */
export type MobileType = number

/** The path for saving a form. `kind` is an `editType`. */
export const addOrEdit = (family: string, kind: number | string) =>
  `${family}/${Number(kind) === editType.add ? 'add' : 'edit'}`
