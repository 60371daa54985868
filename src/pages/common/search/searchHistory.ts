import { shallowRef, watch, type Ref } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface HistoryEntry {
  /** As it was typed, blanks included. */
  title: string
  site?: SiteItem
}

/** The stored searches of the tab shown, newest first, each text once. */
export function useSearchHistory(tab: Ref<number>) {
  const read = (): HistoryEntry[] =>
    $user.getSearchHistory<HistoryEntry>(tab.value).filter(({ title }) => typeof title === 'string')

  const historyList = shallowRef(read())
  watch(tab, () => (historyList.value = read()), { flush: 'sync' })

  function store(list: HistoryEntry[]): void {
    historyList.value = list
    $user.saveSearchHistory(list, tab.value)
  }

  return {
    historyList,
    remember: (entry: HistoryEntry) => store([entry, ...read().filter(({ title }) => title !== entry.title)]),
    clearHistory: () => store([]),
  }
}
