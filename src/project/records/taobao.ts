/** Taobao describes a category by a schema of fields, and takes a product as the fields of that schema, filled in. */
import { isRecord, read } from '@/common/shape'
import type { Id } from './common'
import type { ProductSpecRule } from './uploadSpec'

export interface TbOption {
  value: Id
  displayName: string
}

interface TbRule {
  name: string
  /** '' if the rule has no value. */
  value: string
  /** The rule applies only while these fields have these values. */
  depends: { fieldId: string; value: string }[]
}

/** How a value is typed: its unit, its decimal places, its format. */
export interface TbInput {
  unit: string
  /** A number of decimals. */
  precision?: number
  subtype: string
  tip: string
  format: { type: string; text: string }[]
}

/** A field of the schema. Taobao's XML nests its parts deeper; `tbFieldsShape` unwraps them. */
export interface TbField {
  id: string
  name: string
  type: string
  rules: TbRule[]
  options: TbOption[]
  fields: TbField[]
  input: TbInput
}

const at = (value: unknown, ...path: string[]): unknown =>
  path.reduce((within, key) => (isRecord(within) ? within[key] : undefined), value)

const textAt = (value: unknown, ...path: string[]): string => String(at(value, ...path) ?? '')

/** A record of its own, and not a list that the server sends as a record with the positions as keys. */
const isItem = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && Object.keys(value).some((key) => !/^\d+$/.test(key))

/** Reads a list. If it has only one entry, the server sends that entry in place of the list. */
function listAt(value: unknown, ...path: string[]): Record<string, unknown>[] {
  const found = at(value, ...path)
  return isItem(found) ? [found] : Object.values(found ?? {}).filter(isItem)
}

function readInput(property: unknown): TbInput {
  const precision = at(property, 'precision')
  return {
    unit: textAt(property, 'unitNames', 'unitName', 'value'),
    precision: precision ? Number(at(precision, 'value')) : undefined,
    subtype: textAt(property, 'taoSirType', 'value'),
    tip: textAt(property, 'tip', 'value'),
    format: listAt(property, 'formats', 'format').map((item) => ({
      type: textAt(item, 'type'),
      text: textAt(item, 'text'),
    })),
  }
}

const readRule = (rule: Record<string, unknown>): TbRule => ({
  name: textAt(rule, 'name'),
  value: String(rule.value || ''),
  depends: listAt(rule, 'depend-group', 'depend-express').map((entry) => ({
    fieldId: textAt(entry, 'fieldId'),
    value: textAt(entry, 'value'),
  })),
})

/** The shape of one field or a list of them. */
export const tbFieldsShape = (fields: unknown): TbField[] =>
  listAt(fields).map((field) => ({
    id: textAt(field, 'id'),
    name: textAt(field, 'name'),
    type: textAt(field, 'type'),
    rules: listAt(field, 'rules', 'rule').map(readRule),
    options: listAt(field, 'options', 'option').map((option) => ({
      value: typeof option.value === 'number' ? option.value : textAt(option, 'value'),
      displayName: textAt(option, 'displayName'),
    })),
    fields: tbFieldsShape(at(field, 'fields', 'field')),
    input: readInput(at(field, 'properties', 'property')),
  }))

export const fieldOf = (fields: TbField[], id: string): TbField | undefined =>
  fields.find((field) => field.id === id)

export const ruleOf = ({ rules }: TbField, name: string): TbRule | undefined =>
  rules.findLast((rule) => rule.name === name)

export const isRequired = (field: TbField): boolean =>
  read<boolean>(ruleOf(field, 'requiredRule')?.value, 'flag')

export interface TbSpecRule extends ProductSpecRule {
  required_spec_details: TbField[]
}

/** A chosen value: its text and its id. */
export interface TbChoice {
  img?: string
  inputValue: string
  value: Id
}

/** The body measure that a size fits, from `valueStart` to `valueEnd`. */
interface TbMeasure {
  value: string
  valueStart: string
  valueEnd: string
}

/** A field of the product. Its `type` decides which of the last four fields holds the value. */
export interface TbEntry {
  id: Id
  name?: Id
  type: string
  value?: Id | boolean | TbChoice | TbMeasure
  values?: { value: (TbChoice | { value: Id })[] }
  'complex-value'?: { field: TbEntry | TbEntry[] }
  'complex-values'?: { field: TbEntry[] }[]
}

export interface TbProduct {
  mrvGoodsId: Id
  tb_shop_id: Id
  /** The category. */
  typeIds: Id
  v: number
  goodsInfo: { field: TbEntry[] }
}
