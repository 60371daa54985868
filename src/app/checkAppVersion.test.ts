import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform'
import { checkAppVersion, comparionsVersionHandler } from './checkAppVersion'

const phone = vi.hoisted(() => ({ httpRequest: vi.fn(), openPage: vi.fn(), showToast: vi.fn() }))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const UP_TO_DATE = '当前已是最新版本，无需更新！'

beforeEach(() => void vi.resetAllMocks())

test.each([
  ['2.3.9', '2.4.0', true],
  ['2.3', '2.3.1', false],
  ['2.10.0', '2.9.9', false],
  ['2.3.9', '2.3.9', false],
  ['2.x.1', '2.0.2', true],
  ['245', 246, true],
  [undefined, '2.4.0', false],
  ['2.4.0', '', false],
])('installed %s, offered %s: newer is %s', (installed, offered, newer) => {
  expect(comparionsVersionHandler(installed, offered)).toBe(newer)
})

const full = { version: '2.4.0', download_url: 'https://files.example/app.apk' }
const hot = { version: '2.3.9', version_code: 246, hot: 1, hot_url: 'https://files.example/pages.wgt' }

test.each<[string, unknown, unknown, string | undefined]>([
  ['a full version', full, { type: 1 }, undefined],
  ['new pages', hot, { type: 0 }, undefined],
  [
    'new pages of an unknown kind',
    { ...hot, hot_url: 'https://files.example/pages.exe' },
    undefined,
    undefined,
  ],
  ['pages that run already', { ...hot, version_code: 245 }, undefined, UP_TO_DATE],
  ['nothing', { version: '2.3.9' }, undefined, UP_TO_DATE],
  ['no record', null, undefined, '检测失败，请稍后再试'],
  ['a record without a version', { msg: 'ok' }, undefined, '检测失败，请稍后再试'],
])('a check that is offered %s', async (_name, update, query, toast) => {
  storage.set('version', '2.3.9')
  storage.set('versionCode', '245')
  phone.httpRequest.mockResolvedValue({ status: 200, headers: {}, body: JSON.stringify(update) })
  await checkAppVersion()
  expect(phone.showToast).not.toHaveBeenCalled()
  await checkAppVersion(true)
  expect(phone.showToast.mock.calls.map(([text]) => text as string)).toEqual(toast ? [toast] : [])
  if (!query) return expect(phone.openPage).not.toHaveBeenCalled()
  expect(phone.openPage).toHaveBeenLastCalledWith('/pages/common/upgrade/upgrade', { query })
  expect(storage.get('storageKey__Tolvo_upgrade')).toMatchObject(update as object)
})
