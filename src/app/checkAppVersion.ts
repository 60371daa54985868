import { config } from '@/common/config'
import { showError, showMessage } from '@/common/feedback'
import { read } from '@/common/shape'
import { appVersion, httpRequest, openPage, storage } from '@/platform'
import { updateShape, updateType, type UpdateRecord, type UpdateType } from '@/project/records/appUpdate'
import { settings } from '@/settings'

const VERSION = 'version'
const VERSION_CODE = 'versionCode'

/** Stores the installed version for `checkAppVersion`. */
export async function saveAppVersion(): Promise<void> {
  const { name, code } = await appVersion()
  storage.set(VERSION, name)
  storage.set(VERSION_CODE, code)
}

/** Whether the offered version is newer. Compares only the parts that both have, so 1.2.1 is not newer than 1.2. */
export function comparionsVersionHandler(installed?: string | number, offered?: string | number): boolean {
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
const openUpgrade = (update: UpdateRecord, type: UpdateType): Promise<void> =>
  storage.setAsync(config.upgradeKey, update).then(
    () => void openPage('/pages/common/upgrade/upgrade', { query: { type } }),
    () => {},
  )

/** Opens the upgrade page if there is a newer version. `manual`: also tells that there is none, or that the check failed. */
export async function checkAppVersion(manual = false): Promise<void> {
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
