import { expect, test, vi } from 'vitest'
import { storage } from '@/platform'
import { http } from '@/project/api/http'
import { rechargePay } from './rechargePay'

const phone = vi.hoisted(() => ({ openPage: vi.fn(), openBrowser: vi.fn() }))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))
const request = vi.spyOn(http, 'request')

const RECHARGE = 'storageKey__Tolvo_temp__payAmount'

test('a recharge that was interrupted by the login page continues, or shows why it can not', async () => {
  await rechargePay()
  expect(request).not.toHaveBeenCalled()

  storage.set(RECHARGE, { amount: 50 })
  request.mockRejectedValueOnce({ status: -100, code: 800001, msg: '系统:账号不一致' })
  await rechargePay()
  expect(phone.openPage).toHaveBeenCalledWith('/pages/common/error/pay', {
    query: { type: 1, msg: '系统:账号不一致', code: 800001 },
  })
  expect(storage.get(RECHARGE)).toEqual({ amount: 50 })

  request.mockResolvedValueOnce({ status: 1, msg: '', data: { url: 'https://pay.example/1' } })
  await rechargePay()
  expect(request.mock.lastCall?.[0].data).toEqual({ amount: 50, type: 0 })
  expect(phone.openBrowser).toHaveBeenCalledWith('https://pay.example/1')
  expect(storage.get(RECHARGE)).toBeUndefined()
})
