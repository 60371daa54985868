import { expect, test, vi } from 'vitest'
import { storage } from '@/platform'
import { clearCache } from './clearCache'

const phone = vi.hoisted(() => ({ showToast: vi.fn() }))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const NOTICE_TIME = 'storageKey__Tolvo_checkNotice_time'

test('clearing the cache removes temporary values and keeps the login', () => {
  const kept = ['storageKey__Tolvo_token', 'storageKey__Tolvo_siteGroups']
  for (const key of [...kept, NOTICE_TIME, 'temp_home_data', 'storageKey__Tolvo_temp_datas'])
    storage.set(key, 1)
  clearCache()
  expect(storage.keys().sort()).toEqual([...kept, NOTICE_TIME].sort())
  expect(phone.showToast).not.toHaveBeenCalled()
  clearCache(true)
  expect(storage.keys().sort()).toEqual(kept.sort())
  expect(phone.showToast).toHaveBeenCalledWith('缓存已清除')
})
