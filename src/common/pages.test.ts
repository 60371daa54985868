/*
 * Exercises page opening, permission requests and page statuses against a phone whose functions
 * are replaced by mocks. Navigation is judged by what reaches `openPage`, and permission dialogs
 * by what reaches `openWatched`. The tests share the `phone` object and the stored login, so both
 * mocks and storage are emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { asLink, storage, type PermissionState } from '@/platform'
import { navigateTo, requestAhead, requestPermissions } from './common'
import type { PermissionName } from './config'
import { toPageCode } from './mixin'
import { router } from './router'

/**
 * `vi.mock` is moved above the imports, so the object that its factory uses has to be created in
 * `vi.hoisted`.
 */
const phone = vi.hoisted(() => ({
  system: { platform: 'android' },
  openPage: vi.fn(),
  openWatched: vi.fn(),
  checkPermission: vi.fn(),
  requestPermissions: vi.fn(),
  openAppSettings: vi.fn(),
}))
// The real platform module stays in place except for the names in `phone`; `storage` and `asLink`
// are therefore the real ones.
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

const logIn = () => {
  storage.set('storageKey__Tolvo_token', 'token')
  storage.set('storageKey__Tolvo_user', { id: 7, mobile: '13800138000' })
}
const opened = () => phone.openPage.mock.calls.map(([route]) => route as string)
const LOGIN = '/pages/account/login/password'

// The reset also drops unused `mockResolvedValueOnce` answers, which would otherwise be given to
// the next test. It leaves `phone.system.platform` as it is, so `ask` sets that each time.
beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
  vi.resetAllMocks()
})

test('named pages open behind the login gate', () => {
  expect(navigateTo(router.ZRGoodsDetailPage, { id: 12, site: 'gz' })).toBe(true)
  expect(phone.openPage).toHaveBeenLastCalledWith('/pages/goods/details/details', {
    query: { id: 12, site: 'gz' },
  })
  // Without a login the cart is refused and the login page opens in its place. An undefined page
  // opens nothing, which is why `opened()` lists only three routes at the end.
  expect(navigateTo(router.ZRShopCartPage)).toBe(false)
  expect(navigateTo(undefined)).toBe(false)
  logIn()
  expect(navigateTo(router.ZRShopCartPage, asLink('a=1'))).toBe(true)
  expect(phone.openPage).toHaveBeenLastCalledWith('/pages/shopCart/shopCart', { query: 'a=1' })
  expect(opened()).toEqual(['/pages/goods/details/details', LOGIN, '/pages/shopCart/shopCart'])
})

test('a named page is given the listeners for its answer', () => {
  logIn()
  const events = { selectShippingAddressItem: vi.fn() }
  navigateTo(router.ZRMineShippingAddressPage, { type: 1 }, events)
  expect(phone.openPage).toHaveBeenLastCalledWith(expect.any(String), { query: { type: 1 }, events })
})

type States = PermissionState[]
/** Asks for an access with these states, before and after the system was asked; every dialog is confirmed. */
async function ask(
  platform: string,
  name: PermissionName,
  before: States,
  after: States = [],
  request = requestPermissions,
) {
  phone.system.platform = platform
  // The states are handed out one per check, in this order. Checks beyond the list get undefined.
  for (const state of before) phone.checkPermission.mockResolvedValueOnce(state)
  phone.requestPermissions.mockResolvedValue(after)
  const dialogs: string[] = []
  // The dialog arrives as a page whose title is inside the JSON text in `query.data`. Calling
  // `events.success` at once stands for the user's tap on the confirm button.
  phone.openWatched.mockImplementation((_route, { query, events }) => {
    dialogs.push((JSON.parse(query.data) as { title: string }).title)
    events.success({ confirm: true, cancel: false })
  })
  const granted = vi.fn()
  request(name, granted)
  // `request` gives back nothing to wait for. A timer runs only after the pending promise
  // callbacks, so the whole chain of dialogs has ended by then.
  await new Promise((resolve) => setTimeout(resolve))
  return { granted: granted.mock.calls.length, dialogs, settings: phone.openAppSettings.mock.calls.length }
}
const explained = '相机/相册权限说明'

// On Android one granted answer is enough, and the settings are offered only after a 'blocked'
// one. On iOS an earlier refusal leads to the settings without a dialog.
test.each<[string, PermissionName, States, States, object]>([
  ['android', 'CAMERA', ['undetermined'], [], { granted: 1, dialogs: [], settings: 0 }],
  [
    'android',
    'LIBRARY_CAMERA',
    ['granted', 'granted', 'denied'],
    ['denied', 'denied', 'granted'],
    { granted: 1, dialogs: [explained], settings: 0 },
  ],
  [
    'android',
    'LIBRARY_CAMERA',
    ['denied'],
    ['denied', 'blocked', 'denied'],
    { granted: 0, dialogs: [explained, '温馨提示'], settings: 1 },
  ],
  ['android', 'LIBRARY_CAMERA', ['denied'], ['denied'], { granted: 0, dialogs: [explained], settings: 0 }],
  ['ios', 'READ_EXTERNAL_STORAGE', ['undetermined'], ['granted'], { granted: 1, dialogs: [], settings: 0 }],
  ['ios', 'CAMERA', ['undetermined'], ['blocked'], { granted: 0, dialogs: [], settings: 0 }],
  ['ios', 'LIBRARY_CAMERA', ['granted', 'granted', 'blocked'], [], { granted: 0, dialogs: [], settings: 1 }],
])('on %s %s that is %j and then %j ends in %j', async (platform, name, before, after, outcome) => {
  expect(await ask(platform, name, before, after)).toEqual(outcome)
})

test.each([
  ['android', 1],
  ['ios', 0],
])('opening a web page on %s tells %i times that the camera is refused', async (platform, times) => {
  // The final answer is 'denied' and not 'blocked', so Android shows its explanation but no offer
  // to open the settings.
  const { dialogs, settings } = await ask(platform, 'CAMERA', ['blocked'], ['denied'], requestAhead)
  expect([dialogs.length, settings]).toEqual([times, 0])
})

test.each([
  [37, 'success'],
  [1, 'success'],
  [0.5, 'system_err'],
  [0, 'nodata'],
  [-1, 'nologin'],
  [-2, 'data_err'],
  [-3, 'system_err'],
  [-999, 'developing'],
  [-1000, 'system_err'],
  [-1001, 'power_err'],
  [-9999, 'system_err'],
  [-10000, 'network_err'],
  [-20000, 'network_err'],
  [undefined as unknown as number, 'system_err'],
])('the page status %s reads %s', (status, code) => {
  expect(toPageCode(status)).toBe(code)
})
