import {
  asLink,
  checkPermission,
  closePreview,
  openAppSettings,
  openPage,
  previewImages,
  requestPermissions as askSystem,
  shareOut,
  system as device,
  type DevicePermission,
  type Link,
  type ListenersOf,
  type PageListeners,
  type PermissionState,
  type QueryOf,
  type ShareRecord,
} from '@/platform'
import { $user } from '@/project/user'
import { config, type PermissionName } from './config'
import { showModal } from './dialog'
import type { EntryRoute, PageEntry } from './router'

export { showModal, type DialogAnswer, type DialogRecord } from './dialog'
export * from './feedback'

export interface PreviewImageOptions {
  urls: string[]
  current?: number
  /** false: a long press offers nothing. */
  showmenu?: boolean
  /** Entries of an own long-press menu. */
  menu?: string[]
  onMenu?: (entry: number, picture: number) => void
}

export interface ShareOptions extends ShareRecord {
  success?: () => void
  fail?: (error: unknown) => void
}

/** Diagnostic lines stay out of the app. */
export const log = (..._values: unknown[]): void => {}

export function previewImage({ urls, current, showmenu, menu, onMenu }: PreviewImageOptions): void {
  previewImages({ urls, current, menu: showmenu === false ? false : menu, onMenu })
}

export const checkLogin = (): boolean => $user.checkLogin()

/** The query, which can be left out unless the page needs one, and listeners for the page's answers. */
type NavigateArguments<To> =
  Record<never, never> extends QueryOf<To>
    ? [query?: QueryOf<To> | Link, events?: ListenersOf<To>]
    : [query: QueryOf<To> | Link, events?: ListenersOf<To>]

/** Opens a named page; a logged-out user lands on the login page when the entry asks for it. */
export function navigateTo<To extends EntryRoute>(
  entry: PageEntry<To> | undefined,
  ...rest: NavigateArguments<NoInfer<To>>
): boolean
export function navigateTo(entry?: PageEntry, query?: QueryOf<Link> | Link, events?: PageListeners): boolean {
  if (!entry) return false
  if (entry.hasLogin && !checkLogin()) return false
  openPage(asLink(entry.url), { query: query || undefined, events })
  return true
}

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

/** To WeChat or QQ. */
export function share({ success, fail, ...record }: ShareOptions): void {
  shareOut(record).then(success, fail)
}
