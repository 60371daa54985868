import { Capacitor } from '@capacitor/core'
import { PhoneDevice } from './native'

/** blocked: refused for good, only the system settings help. */
export type PermissionState = 'granted' | 'denied' | 'undetermined' | 'blocked'
export type DevicePermission = 'camera' | 'photos-read' | 'photos-write' | 'location' | 'phone' | 'microphone'

/** The system's words; "limited" means some of the photos. */
const STATES: Record<string, PermissionState> = {
  granted: 'granted',
  limited: 'granted',
  prompt: 'undetermined',
  'prompt-with-rationale': 'denied',
  denied: 'blocked',
}

/** In a browser every permission is held: the browser itself asks when a function is used. */
export const checkPermission = async (name: DevicePermission): Promise<PermissionState> => {
  if (!Capacitor.isNativePlatform()) return 'granted'
  const states = await PhoneDevice.checkPermissions()
  return STATES[states[name] ?? ''] ?? 'undetermined'
}

/** Asks for all that are not held yet and gives their states in the order of the names. */
export const requestPermissions = async (names: DevicePermission[]): Promise<PermissionState[]> => {
  if (!Capacitor.isNativePlatform()) return names.map(() => 'granted')
  const states = await PhoneDevice.requestPermissions({ permissions: names })
  return names.map((name) => STATES[states[name] ?? ''] ?? 'undetermined')
}

/** Whether the access is held, after the system has asked where it can. */
export const obtainPermission = async (name: DevicePermission): Promise<boolean> =>
  (await checkPermission(name)) === 'granted' || (await requestPermissions([name]))[0] === 'granted'
