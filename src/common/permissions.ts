import {
  checkPermission,
  closePreview,
  openAppSettings,
  requestPermissions as askSystem,
  system as device,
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

/** An access not asked for yet counts as held: the system asks when it is used. A refused one is explained first. */
async function requestOnAndroid(name: PermissionName, granted: () => void): Promise<void> {
  const names = accesses[name]
  if (!(await isAnyRefused(names))) return granted()
  closePreview()
  const { title, content } = config.auth[name]
  showModal({
    title,
    content: config.getProjectInfo().data.title + content,
    success: async ({ confirm }) => {
      if (!confirm) return
      const states = await askSystem(names).catch((): PermissionState[] => [])
      if (states.includes('granted')) granted()
      else if (states.includes('blocked')) offerSettings()
    },
  })
}

/** The system asks once, with the reasons of the app's manifest; after a refusal only the settings help. */
async function requestElsewhere(name: PermissionName, granted: () => void): Promise<void> {
  const names = accesses[name]
  if (await isAnyRefused(names)) return goSetting()
  const states = await askSystem(names)
  if (states.every((state) => state === 'granted')) granted()
}

/** Runs `granted` once the access is held. */
export function requestPermissions(name: PermissionName, granted: () => void): void {
  const request = device.platform === 'android' ? requestOnAndroid : requestElsewhere
  request(name, granted).catch((error: unknown) => console.error('permission:', name, error))
}

/**
 * For a page that opens a web page with a camera of its own. Android explains what is refused; an iPhone, which would lead
 * to the settings, is asked only when the user takes a picture.
 */
export function requestAhead(name: PermissionName, granted = (): void => {}): void {
  if (device.platform === 'android') requestPermissions(name, granted)
}
