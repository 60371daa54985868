/** The fields that a Taobao product is made of. One that is given by its id alone has no `name`. */
import type { Id } from '@/project/records/common'
import type { TbChoice, TbEntry } from '@/project/records/taobao'

type Head = Id | [id: Id, name: Id]

const head = (given: Head) => (Array.isArray(given) ? { id: given[0], name: given[1] } : { id: given })

export const input = (given: Head, value: TbEntry['value']): TbEntry => ({
  ...head(given),
  type: 'input',
  value,
})

export const singleCheck = (given: Head, value: TbEntry['value']): TbEntry => ({
  ...head(given),
  type: 'singleCheck',
  value,
})

export const multiCheck = (given: Head, value: (TbChoice | { value: Id })[]): TbEntry => ({
  ...head(given),
  type: 'multiCheck',
  values: { value },
})

export const complex = (given: Head, field: TbEntry | TbEntry[]): TbEntry => ({
  ...head(given),
  type: 'complex',
  'complex-value': { field },
})

export const multiComplex = (given: Head, rows: TbEntry[][]): TbEntry => ({
  ...head(given),
  type: 'multiComplex',
  'complex-values': rows.map((field) => ({ field })),
})

/** For a field that only some products have. */
export const when = (applies: unknown, entry: TbEntry): TbEntry[] => (applies ? [entry] : [])
