import { expect, test, vi } from 'vitest'
import { appEvents, storage } from '@/platform'
import { http } from '@/project/api/http'
import { store } from '@/project/store'
import { checkNotice } from './checkNotice'

const request = vi.spyOn(http, 'request')
const NOTICE_TIME = 'storageKey__Tolvo_checkNotice_time'

test('notices are counted once a minute, or at once when forced or after a failure', async () => {
  const told = vi.fn()
  appEvents.on('updateNotice', told)
  request.mockRejectedValueOnce({ status: -10000 })
  await checkNotice()
  expect(storage.get(NOTICE_TIME)).toBeUndefined()

  request.mockResolvedValue({ status: 1, msg: '', data: { total: 4 } })
  await checkNotice()
  await checkNotice()
  expect(request).toHaveBeenCalledTimes(2)
  await checkNotice(true)
  expect(request).toHaveBeenCalledTimes(3)
  expect([store.state.noticeData, told.mock.calls.length]).toEqual([{ order: 4 }, 2])
})
