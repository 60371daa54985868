import { Capacitor } from '@capacitor/core'
import { PhoneDevice } from './native'

/** `blocked`: the system doesn't ask again, so the user must open its settings. */
export type PermissionState = 'granted' | 'denied' | 'undetermined' | 'blocked'
export type DevicePermission = 'camera' | 'photos-read' | 'photos-write' | 'location' | 'phone' | 'microphone'

/** By the plugins' own names. "limited" means access to some of the photos. */
const STATES: Record<string, PermissionState> = {
  granted: 'granted',
  limited: 'granted',
  prompt: 'undetermined',
  'prompt-with-rationale': 'denied',
  denied: 'blocked',
}

/** Always `granted` in a browser, which asks by itself when a function is used. */
export const checkPermission = async (name: DevicePermission): Promise<PermissionState> => {
  if (!Capacitor.isNativePlatform()) return 'granted'
  const states = await PhoneDevice.checkPermissions()
  return STATES[states[name] ?? ''] ?? 'undetermined'
}

/** Asks the user for those that are not granted yet. Resolves with all states, in the order of `names`. */
export const askPermissions = async (names: DevicePermission[]): Promise<PermissionState[]> => {
  if (!Capacitor.isNativePlatform()) return names.map(() => 'granted')
  const states = await PhoneDevice.requestPermissions({ permissions: names })
  return names.map((name) => STATES[states[name] ?? ''] ?? 'undetermined')
}

/** Whether the permission is granted, after asking the user if needed. */
export const ensurePermission = async (name: DevicePermission): Promise<boolean> =>
  (await checkPermission(name)) === 'granted' || (await askPermissions([name]))[0] === 'granted'
