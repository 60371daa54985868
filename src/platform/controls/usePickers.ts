import { toDayText } from './days'
import { useSheet } from './useSheet'

/** The first and the last day, "yyyy-MM-dd". */
export type DayRange = readonly [first: string, last: string]

export interface PickOptions<Row> {
  title?: string
  rows: readonly Row[]
  /** What a row shows; texts show themselves. */
  label?: (row: Row) => string | undefined
  /** The row that it opens at, else the first. */
  current?: (row: Row, index: number) => boolean
}

export interface DayOptions<Value> {
  title?: string
  min?: string
  max?: string
  /** What it opens at. */
  value?: Value
}

/** Each answers nothing when the user backs out or the page closes. Days are the device's, "yyyy-MM-dd". */
export interface Pickers {
  pick<Row>(options: PickOptions<Row>): Promise<Row | undefined>
  /** On wheels, or in a calendar. */
  pickDay(options?: DayOptions<string> & { calendar?: boolean }): Promise<string | undefined>
  /** "yyyy-MM". */
  pickMonth(options?: DayOptions<string>): Promise<string | undefined>
  /** In a calendar; one day is a range too. */
  pickDays(options?: DayOptions<DayRange> & { maxRange?: number }): Promise<DayRange | undefined>
}

/** The pickers as functions to await. For the setup of a page or of a part of one. */
export function usePickers(): Pickers {
  const open = useSheet()

  const onWheels = (props: object) =>
    open<string>(
      () => import('./ph-date-picker.vue'),
      (answer) => ({ ...props, onConfirm: (time: number) => answer(toDayText(new Date(time))) }),
    )
  const inCalendar = (props: object) =>
    open<string[]>(
      () => import('./ph-calendar.vue'),
      (answer) => ({ ...props, onConfirm: answer }),
    )

  return {
    pick: ({ title, rows, label = String, current }) =>
      open(
        () => import('./ph-picker.vue'),
        (answer) => ({
          title,
          rows: rows.map((row) => label(row) ?? ''),
          index: current && rows.findIndex(current),
          onConfirm: (_label: string, index: number) => answer(rows[index]),
        }),
      ),
    pickDay: async ({ calendar, ...props } = {}) =>
      calendar ? (await inCalendar(props))?.[0] : onWheels(props),
    pickMonth: async (props) => (await onWheels({ ...props, kind: 'month' }))?.slice(0, 'yyyy-MM'.length),
    async pickDays(props) {
      const days = await inCalendar({ ...props, mode: 'range', sameDay: true })
      return days && [days[0], days[days.length - 1]]
    },
  }
}
