import { reactive, shallowReactive, watchEffect } from 'vue'
import { useSheet } from '@/platform'
import { chosenOption, noEntries, toParams, type FilterParams, type FilterRow } from './rows'

export { ALL, formatDays, type FilterOption, type FilterParams, type FilterRow } from './rows'

export interface FilterOptions {
  /** Title of the sheet; by default "筛选数据". */
  title?: string
  /** Leaves fields with an empty text out of `params`. */
  omitEmpty?: boolean
  /** Called after "确定" and "重置", even if nothing has changed. */
  onConfirm: () => void
}

export interface Filter<Params = object> {
  /** The request's fields, as last confirmed. Empty until the user confirms for the first time. */
  readonly params: Params
  /** Whether the user has confirmed anything but the initial values. */
  readonly active: boolean
  /** Opens the sheet. */
  open(): Promise<void>
}

/**
 * The filter of a list, with a sheet to change it. What the user enters is kept until the page closes, but changes
 * `params` only when confirmed.
 */
export function useFilter<const Rows extends readonly FilterRow[]>(
  allRows: Rows,
  { title = '筛选数据', omitEmpty, onConfirm }: FilterOptions,
): Filter<FilterParams<Rows>> {
  const openSheet = useSheet()
  const rows = allRows.filter((row) => row.when !== false)
  const entries = reactive(noEntries())
  const filter = shallowReactive({ params: {}, active: false, open })

  // Forget a choice that is no longer among the options, so that it isn't chosen again if they contain it later.
  watchEffect(() => {
    for (const row of rows) {
      const choice = entries.choices[row.key]
      if (row.kind === 'picker' && choice && chosenOption(row, entries)?.value !== choice.value)
        delete entries.choices[row.key]
    }
  })

  async function open(): Promise<void> {
    const button = await openSheet<'confirm' | 'reset'>(
      () => import('./FilterSheet.vue'),
      (answer) => ({ title, rows, entries, onAnswer: answer }),
    )
    if (!button) return
    if (button === 'reset') Object.assign(entries, noEntries())
    filter.params = toParams(rows, entries, omitEmpty)
    filter.active = JSON.stringify(filter.params) !== JSON.stringify(toParams(rows, noEntries(), omitEmpty))
    onConfirm()
  }

  return filter
}
