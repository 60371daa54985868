import { toSeconds } from '@/common/date'
import type { DayRange } from '@/platform'

export interface FilterOption {
  title: string
  /** With `undefined` the request has no such field. */
  value: string | number | undefined
}

/** The first option of most rows: doesn't filter. */
export const ALL = { title: '全部', value: '' } as const

interface RowBase {
  /** Name of the request's field. */
  key: string
  label: string
  /** Whether the filter has this row at all. */
  when?: boolean
}

/** Choose one option; at first it is the first one. */
export interface PickerRow extends RowBase {
  kind: 'picker'
  /** A function if the options can change. The user's choice is kept as long as they contain its value. */
  options: readonly FilterOption[] | (() => readonly FilterOption[])
  /** The row isn't shown, but its first option is sent. */
  hidden?: boolean
  /** Adds a text field beside the choice. `key` is the name of its field in the request. */
  input?: { key: string; placeholder?: string }
  /** Called when the user has picked an option, while the sheet is still open. */
  onPick?: (option: FilterOption) => unknown
}

/** Type a text. */
export interface TextRow extends RowBase {
  kind: 'text'
  placeholder?: string
}

/** Choose a range of days up to today. The request has no such field until one is chosen. */
export interface DaysRow extends RowBase {
  kind: 'days'
  /** How the request contains the days; by default 'text'. */
  format?: keyof typeof formatDays
  /** First day that can be chosen; by default the platform's first day. */
  min?: string
  /** Longest range in days; by default 180. */
  maxRange?: number
}

export type FilterRow = PickerRow | TextRow | DaysRow

const times = ([first, last]: DayRange) => [`${first} 00:00:00`, `${last} 23:59:59`]

/** The formats that the servers expect for a range of days, from the first midnight to the last second. */
export const formatDays = {
  /** "2024-05-01 00:00:00 - 2024-05-03 23:59:59" */
  text: (days: DayRange): string => times(days).join(' - '),
  /** "1714492800 - 1714751999" */
  seconds: (days: DayRange): string => times(days).map(toSeconds).join(' - '),
  /** [1714492800, 1714751999] */
  pair: (days: DayRange): number[] => times(days).map(toSeconds),
}

/** What the user has entered in the sheet, by the names of the request's fields. Untouched rows have no entry. */
export interface FilterEntries {
  choices: Record<string, FilterOption | undefined>
  texts: Record<string, string | undefined>
  days: Record<string, DayRange | undefined>
}

export const noEntries = (): FilterEntries => ({ choices: {}, texts: {}, days: {} })

export const optionsOf = ({ options }: PickerRow): readonly FilterOption[] =>
  typeof options === 'function' ? options() : options

/** The picker's current option. Several options can have the same value, so their titles are compared too. */
export function chosenOption(row: PickerRow, { choices }: FilterEntries): FilterOption | undefined {
  const options = optionsOf(row)
  const choice = choices[row.key]
  const sameValue = options.filter(({ value }) => choice && value === choice.value)
  return sameValue.find(({ title }) => title === choice?.title) ?? sameValue[0] ?? options[0]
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

/** The request's fields that come from a list of rows. */
export type FilterParams<Rows extends readonly FilterRow[]> = {
  [Row in Rows[number] as Row['key']]?: ValueOf<Row>
} & {
  [Row in Rows[number] as Row extends { input: { key: infer Key extends string } } ? Key : never]?: string
}
