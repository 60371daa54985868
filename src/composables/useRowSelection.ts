import { computed, reactive, shallowRef } from 'vue'

/** The ticked rows of a list, in the order of ticking. Rows are known by their key, so a tick outlives a refresh. */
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
    /** The ticked ones that are still in the list. */
    rows,
    isAll,
    has,
    hasAll,
    toggle: (row: Row) => toggleGroup([row]),
    /** Ticks all of these rows, or unticks them when all are ticked. */
    toggleGroup,
    toggleAll: () => select(isAll.value ? [] : list.rows),
    clear: () => select([]),
    /** For what was deleted or dealt with: a refresh that fails leaves its row in the list. */
    drop: (gone: readonly (string | number)[]): void => {
      const texts = new Set(gone.map(String))
      keys.value = new Set([...keys.value].filter((key) => !texts.has(String(key))))
    },
    /** Drops those that have left the list. */
    dropGone: () => select(rows.value),
    /** The same, and the rest take the list's order. */
    keepShown: () => select(list.rows.filter(has)),
  })
}
