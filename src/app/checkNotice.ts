import { config, storageKey } from '@/common/config'
import { appEvents, setTabBadge, storage } from '@/platform'
import { http } from '@/project/api/http'
import { checkStatus } from '@/project/records/notice'
import { store } from '@/project/store'
import { $user } from '@/project/user'

const PAUSE_MS = 60000
const MESSAGE_TAB = 2
export const noticeTimeKey = storageKey('checkNotice_time')

const startRequest = $user.latestAnswers()

/** Loads the number of pending order notices, at most once a minute unless `force` is set. A failure shows nothing. */
export async function checkNotice(force = false): Promise<void> {
  const began = Date.now()
  const age = began - Number(storage.get(noticeTimeKey))
  if (!force && age >= 0 && age < PAUSE_MS) return
  const isLatest = startRequest()
  try {
    const { data } = await http.request<{ total: number }>({
      url: config.getApi('v1/orderNotice/getList'),
      method: 'POST',
      data: { check_status: checkStatus.waiting },
    })
    if (!isLatest()) return
    store.saveOrderNoticeCount(Number(data.total) || 0)
    storage.set(noticeTimeKey, began)
    appEvents.emit('updateNotice')
  } catch {
    // The next call tries again.
  }
}

// Here and not in a tab's page, since the app may be started on any tab.
appEvents.on('updateNotice', () => {
  const count = Object.values(store.state.noticeData).reduce((sum, value) => sum + (Number(value) || 0), 0)
  setTabBadge(MESSAGE_TAB, count > 0 ? String(count) : null)
})

// Reset the badge on logout: without a login the count can't be refreshed.
appEvents.on('loginStatusUpdate_logout', () => {
  store.saveOrderNoticeCount(0)
  storage.remove(noticeTimeKey)
  appEvents.emit('updateNotice')
})
