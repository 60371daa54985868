import {
  askPermissions,
  checkPermission,
  closePreview,
  openAppSettings,
  device,
  type DevicePermission,
  type PermissionState,
} from '@/platform'
import { config, type PermissionName } from './config'
import { showModal } from './dialog'

export const goSetting = (): void => openAppSettings()

const accesses: Record<PermissionName, DevicePermission[]> = {
  LIBRARY_CAMERA: ['photos-write', 'photos-read', 'camera'],
  READ_EXTERNAL_STORAGE: ['photos-read'],
  WRITE_EXTERNAL_STORAGE: ['photos-write'],
  CAMERA: ['camera'],
  ACCESS_FINE_LOCATION: ['location'],
  CALL_PHONE: ['phone'],
  RECORD_AUDIO: ['microphone'],
}

const isRefused = (state: PermissionState): boolean => state === 'denied' || state === 'blocked'

async function isAnyRefused(names: DevicePermission[]): Promise<boolean> {
  for (const name of names) if (isRefused(await checkPermission(name))) return true
  return false
}

const offerSettings = (): void =>
  showModal({
    title: '温馨提示',
    content: '还没有该权限，立即去设置开启？',
    cancelText: '取消',
    confirmText: '去设置',
    success: ({ confirm }) => confirm && goSetting(),
  })

/**
 * Only permissions that were refused before are explained and asked for here. The system itself asks for new ones when
 * they are used.
 */
async function requestOnAndroid(name: PermissionName, onGranted: () => void): Promise<void> {
  const names = accesses[name]
  if (!(await isAnyRefused(names))) return onGranted()
  closePreview()
  const { title, content } = config.auth[name]
  showModal({
    title,
    content: config.getProjectInfo().data.title + content,
    success: async ({ confirm }) => {
      if (!confirm) return
      const states = await askPermissions(names).catch((): PermissionState[] => [])
      if (states.includes('granted')) onGranted()
      else if (states.includes('blocked')) offerSettings()
    },
  })
}

/** iOS asks only once, with the reasons in the app's manifest. After a refusal the user has to open the settings. */
async function requestElsewhere(name: PermissionName, onGranted: () => void): Promise<void> {
  const names = accesses[name]
  if (await isAnyRefused(names)) return goSetting()
  const states = await askPermissions(names)
  if (states.every((state) => state === 'granted')) onGranted()
}

/** Calls `onGranted` unless the user refuses the permission. */
export function requestPermissions(name: PermissionName, onGranted: () => void): void {
  const request = device.platform === 'android' ? requestOnAndroid : requestElsewhere
  request(name, onGranted).catch((error: unknown) => console.error('permission:', name, error))
}

/**
 * For pages that show a web page which uses the camera. Asks only on Android: on an iPhone a refused permission would open
 * the settings at once, so the web page asks when the user takes a picture.
 */
export function requestAhead(name: PermissionName, onGranted = (): void => {}): void {
  if (device.platform === 'android') requestPermissions(name, onGranted)
}
