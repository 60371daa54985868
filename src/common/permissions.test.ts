/*
 * Plays permission requests through on Android and iOS with a mocked phone. `ask` queues the
 * states before and after the system's question, confirms each dialog, and reports how often
 * access was granted, which dialogs appeared and how often the settings were opened.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { PermissionState } from '@/platform'
import type { PermissionName } from './config'
import { requestAhead, requestPermissions } from './permissions'

const phone = vi.hoisted(() => ({
  device: { platform: 'android' },
  openPage: vi.fn(),
  checkPermission: vi.fn(),
  askPermissions: vi.fn(),
  openAppSettings: vi.fn(),
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

beforeEach(() => vi.resetAllMocks())

type States = PermissionState[]
/** Asks for a permission with these states, before and after the system has asked the user. Confirms every dialog. */
async function ask(
  platform: string,
  name: PermissionName,
  before: States,
  after: States = [],
  request = requestPermissions,
) {
  // `requestPermissions` reads `device.platform` at the time of the call, so setting it here picks
  // the branch.
  phone.device.platform = platform
  // The check stops at the first refusal, so a single 'denied' is enough even for LIBRARY_CAMERA
  // with its three permissions.
  for (const state of before) phone.checkPermission.mockResolvedValueOnce(state)
  phone.askPermissions.mockResolvedValue(after)
  const dialogs: string[] = []
  phone.openPage.mockImplementation((_route, { query, events }) => {
    dialogs.push((JSON.parse(query.data) as { title: string }).title)
    events.success({ confirm: true, cancel: false })
  })
  const granted = vi.fn()
  request(name, granted)
  // The request catches its own errors and returns nothing, so the test waits for a timer, which
  // comes after the pending promise callbacks.
  await new Promise((resolve) => setTimeout(resolve))
  return { granted: granted.mock.calls.length, dialogs, settings: phone.openAppSettings.mock.calls.length }
}
const explained = '相机/相册权限说明'

// States follow the order in `accesses`: for LIBRARY_CAMERA the third one is the camera. In the
// second row only the camera ends as 'granted', which is enough on Android; iOS needs every state
// to be 'granted'.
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

// On iOS `requestAhead` returns before any check, so the blocked camera opens neither a dialog nor
// the settings.
test.each([
  ['android', 1],
  ['ios', 0],
])('opening a web page on %s tells %i times that the camera is refused', async (platform, times) => {
  const { dialogs, settings } = await ask(platform, 'CAMERA', ['blocked'], ['denied'], requestAhead)
  expect([dialogs.length, settings]).toEqual([times, 0])
})
