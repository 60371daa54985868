import { toDayText } from './days'
import { useSheet } from './useSheet'

/** The first and the last day, "yyyy-MM-dd". */
export type DayRange = readonly [first: string, last: string]

export interface PickOptions<Row> {
  title?: string
  rows: readonly Row[]
  /** The text that is shown for a row. Not needed if the rows are texts. */
  label?: (row: Row) => string | undefined
  /** Finds the row that is chosen at first. By default the first one. */
  current?: (row: Row, index: number) => boolean
}

export interface DayOptions<Value> {
  title?: string
  min?: string
  max?: string
  /** Chosen at first. */
  value?: Value
}

/** All resolve with undefined if the user backs out or the page closes. Days are "yyyy-MM-dd" in the device's time zone. */
export interface Pickers {
  pick<Row>(options: PickOptions<Row>): Promise<Row | undefined>
  /** With wheels, or with `calendar` in a calendar. */
  pickDay(options?: DayOptions<string> & { calendar?: boolean }): Promise<string | undefined>
  /** Resolves with "yyyy-MM". */
  pickMonth(options?: DayOptions<string>): Promise<string | undefined>
  /** In a calendar. The range may be a single day. */
  pickDays(options?: DayOptions<DayRange> & { maxRange?: number }): Promise<DayRange | undefined>
}

/** For the setup of a page or of a component inside one. */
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
      const days = await inCalendar({ ...props, mode: 'range' })
      return days && [days[0], days[1]]
    },
  }
}
