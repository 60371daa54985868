import { reactive, shallowReactive, watchEffect } from 'vue'
import { useSheet } from '@/platform'
import { chosenOption, noEntries, toParams, type FilterParams, type FilterRow } from './rows'

export { ALL, formatDays, type FilterOption, type FilterParams, type FilterRow } from './rows'

export interface FilterOptions {
  /** Without it "筛选数据". */
  title?: string
  /** Empty texts are left out of `params` instead of being sent. */
  omitEmpty?: boolean
  /** After "确定" and "重置", also when nothing has changed. */
  onConfirm: () => unknown
}

export interface Filter<Params = object> {
  /** What was confirmed last; no field at all before that. */
  readonly params: Params
  /** Something other than the start was confirmed. */
  readonly active: boolean
  open(): Promise<void>
}

/** The filter sheet of a list. What was entered stays for the page's life, but counts only once it is confirmed. */
export function useFilter<const Rows extends readonly FilterRow[]>(
  allRows: Rows,
  { title = '筛选数据', omitEmpty, onConfirm }: FilterOptions,
): Filter<FilterParams<Rows>> {
  const openSheet = useSheet()
  const rows = allRows.filter((row) => row.when !== false)
  const entries = reactive(noEntries())
  const filter = shallowReactive({ params: {}, active: false, open })

  // A choice that has dropped out of its options doesn't come back with them.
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
