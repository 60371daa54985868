import { storageKey } from '@/common/config'
import { showMessage } from '@/common/feedback'
import { storage } from '@/platform'
import { noticeTimeKey } from './checkNotice'

const temporaryPrefixes = ['temp_', storageKey('temp')]

/** Removes stored values that are only for one run of the app. `byUser`: the user tapped "clear the cache". */
export function clearCache(byUser = false): void {
  for (const key of storage.keys())
    if (temporaryPrefixes.some((prefix) => key.startsWith(prefix))) storage.remove(key)
  if (!byUser) return
  storage.remove(noticeTimeKey)
  showMessage('缓存已清除')
}
