import { config, storageKey } from '@/common/config'
import { type RequestError, toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { isRecord, read, type Fields } from '@/common/shape'
import { appEvents, appVersion, httpRequest, openBrowser, openPage, setTabBadge, storage } from '@/platform'
import { http } from '@/project/api/http'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { settings } from '@/settings'

/** What the update service says about the newest version. */
export interface UpdateRecord {
  version?: string
  version_code?: string | number
  /** 1: `hot_url` is a package that replaces the app's pages without an installation. */
  hot?: number | boolean
  hot_url?: string
  download_url?: string
  desc?: string
  hot_desc?: string
  /** 1: the user can't skip the update. */
  force?: number | boolean
}

export const updateShape: Fields<UpdateRecord> = {
  version: 'text',
  hot: (flag) => Number(flag) || 0,
  force: (flag) => Number(flag) || 0,
  hot_url: 'text',
  download_url: 'text',
  desc: 'text',
  hot_desc: 'text',
}

export const updateType = { hot: 0, full: 1 } as const

const NOTICE_PAUSE_MS = 60000
const MESSAGE_TAB = 2
const ACCOUNT_MISMATCH = 800001
const VERSION = 'version'
const VERSION_CODE = 'versionCode'
const noticeTimeKey = storageKey('checkNotice_time')
export const pendingRechargeKey = storageKey('temp__payAmount')
const temporaryPrefixes = ['temp_', storageKey('temp')]

async function saveAppVersion(): Promise<void> {
  const { name, code } = await appVersion()
  storage.set(VERSION, name)
  storage.set(VERSION_CODE, code)
}

/** Whether the offered version is newer. Compares only the parts that both have, so 1.2.1 is not newer than 1.2. */
function comparionsVersionHandler(installed?: string | number, offered?: string | number): boolean {
  if (!installed || !offered) return false
  const ours = String(installed)
    .split('.')
    .map((part) => parseInt(part, 10))
  const theirs = String(offered)
    .split('.')
    .map((part) => parseInt(part, 10))
  for (let index = 0; index < Math.min(ours.length, theirs.length); index++) {
    if (theirs[index]! > ours[index]!) return true
    if (theirs[index]! < ours[index]!) return false
  }
  return false
}

async function loadUpdate(): Promise<UpdateRecord> {
  const { status, body } = await httpRequest({
    url: `${settings.updateUrl}/da-upver/${settings.updateAppId}`,
  })
  const update = JSON.parse(body) as unknown
  if (status >= 400) throw new Error(`update service: ${status}`)
  return read<UpdateRecord>(update, updateShape)
}

/** The upgrade page reads the record from the phone's store, so save it first. */
const openUpgrade = (update: UpdateRecord, type: number): Promise<void> =>
  storage.setAsync(config.upgradeKey, update).then(
    () => void openPage('/pages/common/upgrade/upgrade', { query: { type } }),
    () => {},
  )

/** Opens the upgrade page if there is a newer version. `manual`: also tells that there is none, or that the check failed. */
async function checkAppVersion(manual = false): Promise<void> {
  const update = await loadUpdate().catch((): UpdateRecord => ({}))
  const { version, hot, hot_url, version_code } = update
  if (comparionsVersionHandler(storage.get(VERSION), version)) return openUpgrade(update, updateType.full)
  if (hot && hot_url && comparionsVersionHandler(storage.get(VERSION_CODE), version_code)) {
    if (hot_url.endsWith(settings.hotUpdateExtension)) await openUpgrade(update, updateType.hot)
    return
  }
  if (!manual) return
  // Without a version, the check has failed.
  if (version) showMessage('当前已是最新版本，无需更新！')
  else showError('检测失败，请稍后再试')
}

/** Removes stored values that are only for one run of the app. `byUser`: the user tapped "clear the cache". */
function clearCache(byUser = false): void {
  for (const key of storage.keys())
    if (temporaryPrefixes.some((prefix) => key.startsWith(prefix))) storage.remove(key)
  if (!byUser) return
  storage.remove(noticeTimeKey)
  showMessage('缓存已清除')
}

const startNoticeRequest = $user.latestAnswers()

/** Loads the number of pending order notices, at most once a minute unless `force` is set. A failure shows nothing. */
async function checkNotice(force = false): Promise<void> {
  const began = Date.now()
  const age = began - Number(storage.get(noticeTimeKey))
  if (!force && age >= 0 && age < NOTICE_PAUSE_MS) return
  const isLatest = startNoticeRequest()
  try {
    const { data } = await http.request<{ total: number }>({
      url: config.getApi('v1/orderNotice/getList'),
      method: 'POST',
      data: { check_status: 0 },
    })
    if (!isLatest()) return
    store.saveOrderNoticeCount(Number(data.total) || 0)
    storage.set(noticeTimeKey, began)
    appEvents.emit('updateNotice')
  } catch {
    // The next call tries again.
  }
}

// Here and not in a tab's page, since the app may be started on any tab.
appEvents.on('updateNotice', () => {
  const count = Object.values(store.state.noticeData).reduce((sum, value) => sum + (Number(value) || 0), 0)
  setTabBadge(MESSAGE_TAB, count > 0 ? String(count) : null)
})

// Reset the badge on logout: without a login the count can't be refreshed.
appEvents.on('loginStatusUpdate_logout', () => {
  store.saveOrderNoticeCount(0)
  storage.remove(noticeTimeKey)
  appEvents.emit('updateNotice')
})

const openPayError = ({ code, msg }: Pick<RequestError, 'code' | 'msg'>): void =>
  void openPage('/pages/common/error/pay', {
    query: { type: code === ACCOUNT_MISMATCH ? 1 : 2, msg, code: code || 0 },
  })

/** Continues a wallet recharge that was interrupted by the login page. */
async function rechargePay(): Promise<void> {
  const pending = storage.get(pendingRechargeKey)
  if (!isRecord(pending)) return
  try {
    const { data } = await http.request<{ url: string }>({
      url: config.getApi('pay/rechargePayM'),
      method: 'POST',
      data: { ...pending, type: config.projectPlatform() },
    })
    if (!data?.url) return openPayError({ code: '', msg: '' })
    openBrowser(data.url)
    storage.remove(pendingRechargeKey)
  } catch (error) {
    openPayError(toRequestError(error))
  }
}

/** These do nothing in the app. Only a build for browsers offers the app in a banner, and detects computers. */
const appDownload = (): void => {}
const isPC = (): void => {}

export const system = {
  saveAppVersion,
  checkAppVersion,
  comparionsVersionHandler,
  clearCache,
  checkNotice,
  appDownload,
  isPC,
  rechargePay,
}
