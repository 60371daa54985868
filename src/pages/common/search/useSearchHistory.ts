import { shallowRef, watch, type Ref } from 'vue'
import { having, read } from '@/common/shape'
import { siteShape, type SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface HistoryEntry {
  /** The text as it was typed, including blanks. */
  title: string
  site?: SiteItem
}

const entryShape = having<HistoryEntry>('title', { title: 'text', site: siteShape })

/** The stored searches of the current tab, newest first, each text once. */
export function useSearchHistory(tab: Ref<number>) {
  const stored = () => read<HistoryEntry[]>($user.getSearchHistory(tab.value), [entryShape])

  const historyList = shallowRef(stored())
  watch(tab, () => (historyList.value = stored()), { flush: 'sync' })

  function store(list: HistoryEntry[]): void {
    historyList.value = list
    $user.saveSearchHistory(list, tab.value)
  }

  return {
    historyList,
    remember: (entry: HistoryEntry) =>
      store([entry, ...stored().filter(({ title }) => title !== entry.title)]),
    clearHistory: () => store([]),
  }
}
