import { toSeconds } from '@/common/date'
import type { DayRange } from '@/platform'

export interface FilterOption {
  title: string
  /** `undefined` is not sent. */
  value: string | number | undefined
}

/** The usual first option. */
export const ALL = { title: '全部', value: '' } as const

interface RowBase {
  /** The request's field. */
  key: string
  label: string
  /** false: neither shown nor sent. */
  when?: boolean
}

/** Starts at its first option. */
export interface PickerRow extends RowBase {
  kind: 'picker'
  /** A function for options that change: a choice stays as long as its value is among them. */
  options: readonly FilterOption[] | (() => readonly FilterOption[])
  /** Not shown, but its first option is sent. */
  hidden?: boolean
  /** A text field behind the choice, with a request field of its own. */
  input?: { key: string; placeholder?: string }
  /** The user has picked an option; the sheet is still open. */
  picked?: (option: FilterOption) => unknown
}

/** Sent as typed. */
export interface TextRow extends RowBase {
  kind: 'text'
  placeholder?: string
}

/** Up to today; sent only when chosen. */
export interface DaysRow extends RowBase {
  kind: 'days'
  /** Without it 'text'. */
  format?: keyof typeof formatDays
  /** Without them: from the platform's first day, and 180 days at most. */
  min?: string
  maxRange?: number
}

export type FilterRow = PickerRow | TextRow | DaysRow

const times = ([first, last]: DayRange) => [`${first} 00:00:00`, `${last} 23:59:59`]

/** The forms in which the servers take a range of days, from the first midnight to the last second. */
export const formatDays = {
  /** "2024-05-01 00:00:00 - 2024-05-03 23:59:59" */
  text: (days: DayRange): string => times(days).join(' - '),
  /** "1714492800 - 1714751999" */
  seconds: (days: DayRange): string => times(days).map(toSeconds).join(' - '),
  /** [1714492800, 1714751999] */
  pair: (days: DayRange): number[] => times(days).map(toSeconds),
}

/** What stands in the sheet, by request field. What the user hasn't touched is missing. */
export interface FilterEntries {
  choices: Record<string, FilterOption | undefined>
  texts: Record<string, string | undefined>
  days: Record<string, DayRange | undefined>
}

export const noEntries = (): FilterEntries => ({ choices: {}, texts: {}, days: {} })

export const optionsOf = ({ options }: PickerRow): readonly FilterOption[] =>
  typeof options === 'function' ? options() : options

/** Several options may send one value, so the title tells them apart. */
export function chosenOption(row: PickerRow, { choices }: FilterEntries): FilterOption | undefined {
  const options = optionsOf(row)
  const choice = choices[row.key]
  const alike = options.filter(({ value }) => choice && value === choice.value)
  return alike.find(({ title }) => title === choice?.title) ?? alike[0] ?? options[0]
}

function fieldsOf(row: FilterRow, entries: FilterEntries): [key: string, value: unknown][] {
  const text = (key: string): [string, string] => [key, entries.texts[key] ?? '']
  if (row.kind === 'text') return [text(row.key)]
  if (row.kind === 'picker')
    return [[row.key, chosenOption(row, entries)?.value], ...(row.input ? [text(row.input.key)] : [])]
  const days = entries.days[row.key]
  return [[row.key, days && formatDays[row.format ?? 'text'](days)]]
}

export function toParams(rows: readonly FilterRow[], entries: FilterEntries, omitEmpty = false): object {
  const fields = rows.flatMap((row) => fieldsOf(row, entries))
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined && !(omitEmpty && value === '')))
}

type OptionValue<Options> = Options extends () => infer List
  ? OptionValue<List>
  : Options extends readonly { value: infer Value }[]
    ? Value
    : never

type ValueOf<Row> = Row extends { options: infer Options }
  ? OptionValue<Options>
  : Row extends { format: 'pair' }
    ? number[]
    : string

/** The request fields that a list of rows makes. */
export type FilterParams<Rows extends readonly FilterRow[]> = {
  [Row in Rows[number] as Row['key']]?: ValueOf<Row>
} & {
  [Row in Rows[number] as Row extends { input: { key: infer Key extends string } } ? Key : never]?: string
}
