import { computed, reactive, shallowRef } from 'vue'

/** The ticked rows of a list, in the order of ticking. Ticks are kept by the rows' keys, so they survive a refresh. */
export function useRowSelection<Row>(
  list: { readonly rows: readonly Row[] },
  keyOf: (row: Row) => string | number,
) {
  const keys = shallowRef<ReadonlySet<string | number>>(new Set())
  const has = (row: Row): boolean => keys.value.has(keyOf(row))
  const select = (rows: readonly Row[]): void => void (keys.value = new Set(rows.map(keyOf)))
  const hasAll = (rows: readonly Row[]): boolean => rows.length > 0 && rows.every(has)
  const isAll = computed(() => hasAll(list.rows))

  const rows = computed(() => {
    const shown = new Map(list.rows.map((row) => [keyOf(row), row]))
    return [...keys.value].flatMap((key) => shown.get(key) ?? [])
  })

  function toggleGroup(rows: readonly Row[]): void {
    const next = new Set(keys.value)
    const change = hasAll(rows) ? 'delete' : 'add'
    for (const row of rows) next[change](keyOf(row))
    keys.value = next
  }

  return reactive({
    keys: computed(() => [...keys.value]),
    /** The ticked rows that are still in the list. */
    rows,
    isAll,
    has,
    hasAll,
    toggle: (row: Row) => toggleGroup([row]),
    /** Ticks all of these rows, or unticks them when all are ticked. */
    toggleGroup,
    toggleAll: () => select(isAll.value ? [] : list.rows),
    clear: () => select([]),
    /** Unticks rows that were deleted or dealt with, whether they are still in the list or not. */
    drop: (gone: readonly (string | number)[]): void => {
      const texts = new Set(gone.map(String))
      keys.value = new Set([...keys.value].filter((key) => !texts.has(String(key))))
    },
    /** Unticks rows that have left the list. */
    dropGone: () => select(rows.value),
    /** The same, and puts the ticked rows into the order of the list. */
    keepShown: () => select(list.rows.filter(has)),
  })
}
