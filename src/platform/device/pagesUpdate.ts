import { App } from '@capacitor/app'
import { Capacitor, WebView } from '@capacitor/core'
import { settings } from '@/settings'
import { blobToBase64, nativePath, readFile } from './files'
import { readPagesPackage, RefusedPackage, type PagesPackage } from './pagesPackage'
import { storeInstalledUpdate } from './appVersion'

export { RefusedPackage }

/** Opens a downloaded app package in Android's installer. Not for iPhones, which install from a download page. */
export const installPackage = async (path: string): Promise<void> => {
  if (Capacitor.getPlatform() !== 'android') throw new Error('当前系统不支持安装')
  const { FileOpener } = await import('./plugins')
  await FileOpener.open({
    filePath: nativePath(path),
    contentType: 'application/vnd.android.package-archive',
  })
}

/** The only folder from which iPhones load pages. Both systems ignore it once a newer app package is installed. */
const FOLDER = 'NoCloud/ionic_built_snapshots'

const library = async () => {
  const { Directory, Filesystem } = await import('./plugins')
  return { Filesystem, directory: Directory.Library }
}

const folderPath = async (name: string): Promise<string> => {
  const { Filesystem, directory } = await library()
  const { uri } = await Filesystem.getUri({ directory, path: `${FOLDER}/${name}` })
  return decodeURI(uri.replace(/^file:\/\//, ''))
}

const remove = async (name: string): Promise<void> => {
  const { Filesystem, directory } = await library()
  await Filesystem.rmdir({ directory, path: `${FOLDER}/${name}`, recursive: true }).catch(() => {})
}

/** Deletes earlier updates, except the one in use. */
const removeOldUpdates = async (): Promise<void> => {
  const { Filesystem, directory } = await library()
  const { path: running } = await WebView.getServerBasePath()
  const { files } = await Filesystem.readdir({ directory, path: FOLDER }).catch(() => ({ files: [] }))
  for (const { name } of files) if (!running.endsWith(`/${name}`)) await remove(name)
}

const unpack = async ({ files }: PagesPackage, name: string): Promise<void> => {
  const { Filesystem, directory } = await library()
  for (const { path, content } of files) {
    await Filesystem.writeFile({
      directory,
      path: `${FOLDER}/${name}/${path}`,
      data: await blobToBase64(new Blob([content])),
      recursive: true,
    })
  }
}

let newPages = ''

/**
 * Unpacks a downloaded package of pages, which `restartApp` then loads. Rejects with `RefusedPackage` unless the package
 * is signed, made for this app and of the offered version. A browser gets its pages from the server anyway, so there the
 * package is only checked and its version stored.
 */
export const applyPagesUpdate = async (update: {
  path: string
  code: string
  publicKey?: string
}): Promise<void> => {
  const bytes = new Uint8Array(await (await readFile(update.path)).arrayBuffer())
  const pages = await readPagesPackage(bytes, update.publicKey ?? settings.hotUpdatePublicKey)
  if (pages.code !== String(update.code)) throw new RefusedPackage('更新包版本不符')
  if (!Capacitor.isNativePlatform()) return storeInstalledUpdate({ name: pages.version, code: pages.code })
  if (pages.app !== (await App.getInfo()).id) throw new RefusedPackage('更新包不属于本应用')

  await removeOldUpdates()
  const name = `${pages.code}-${Date.now()}`
  try {
    await unpack(pages, name)
  } catch (error) {
    await remove(name)
    throw error
  }
  newPages = await folderPath(name)
}

/** Reloads the app, with the updated pages if there are any. */
export const restartApp = (): void => {
  if (!newPages) {
    location.replace('/')
    return
  }
  // The first call loads the new pages, the second one keeps them for later starts. The first never returns, as it ends
  // this page, so the second must not wait for it.
  void WebView.setServerBasePath({ path: newPages })
  void WebView.persistServerBasePath()
}
