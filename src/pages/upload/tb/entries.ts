/** Creates the fields of a Taobao product. Each has an id, and most have a name. */
import type { Id } from '@/project/records/common'
import type { TbChoice, TbEntry } from '@/project/records/taobao'

/** A field without a name has only an id. */
type IdAndName = Id | [id: Id, name: Id]

const split = (idAndName: IdAndName) =>
  Array.isArray(idAndName) ? { id: idAndName[0], name: idAndName[1] } : { id: idAndName }

export const input = (idAndName: IdAndName, value: TbEntry['value']): TbEntry => ({
  ...split(idAndName),
  type: 'input',
  value,
})

export const singleCheck = (idAndName: IdAndName, value: TbEntry['value']): TbEntry => ({
  ...split(idAndName),
  type: 'singleCheck',
  value,
})

export const multiCheck = (idAndName: IdAndName, value: (TbChoice | { value: Id })[]): TbEntry => ({
  ...split(idAndName),
  type: 'multiCheck',
  values: { value },
})

export const complex = (idAndName: IdAndName, field: TbEntry | TbEntry[]): TbEntry => ({
  ...split(idAndName),
  type: 'complex',
  'complex-value': { field },
})

export const multiComplex = (idAndName: IdAndName, rows: TbEntry[][]): TbEntry => ({
  ...split(idAndName),
  type: 'multiComplex',
  'complex-values': rows.map((field) => ({ field })),
})

/** A list with the field, or without it if the condition is false. */
export const when = (condition: unknown, entry: TbEntry): TbEntry[] => (condition ? [entry] : [])
