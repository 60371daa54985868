import { App } from '@capacitor/app'
import { Capacitor, WebView } from '@capacitor/core'
import { settings } from '@/settings'
import { blobToBase64, nativePath, readFile } from './files'
import { readPagesPackage, RefusedPackage, type PagesPackage } from './pagesPackage'
import { noteTakenUpdate } from './system'

export { RefusedPackage }

/** Hands a downloaded full package to Android's installer. An iPhone gets it from its download address. */
export const installPackage = async (path: string): Promise<void> => {
  if (Capacitor.getPlatform() !== 'android') throw new Error('当前系统不支持安装')
  const { FileOpener } = await import('./plugins')
  await FileOpener.open({
    filePath: nativePath(path),
    contentType: 'application/vnd.android.package-archive',
  })
}

/** An iPhone looks for pages only here; a newer full package makes both systems forget them. */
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

/** Earlier updates, but not the one that is running. */
const removeOthers = async (): Promise<void> => {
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
 * Takes a downloaded package of pages in use from the next `restartApp` on. Only a package that is signed, made for
 * this app and carries the offered version code is accepted; any other rejects with `RefusedPackage`. A browser gets
 * its pages from the server anyway: there the package is only checked and its version noted.
 */
export const applyPagesUpdate = async (update: {
  path: string
  code: string
  publicKey?: string
}): Promise<void> => {
  const bytes = new Uint8Array(await (await readFile(update.path)).arrayBuffer())
  const pages = await readPagesPackage(bytes, update.publicKey ?? settings.hotUpdatePublicKey)
  if (pages.code !== String(update.code)) throw new RefusedPackage('更新包版本不符')
  if (!Capacitor.isNativePlatform()) return noteTakenUpdate({ name: pages.version, code: pages.code })
  if (pages.app !== (await App.getInfo()).id) throw new RefusedPackage('更新包不属于本应用')

  await removeOthers()
  const name = `${pages.code}-${Date.now()}`
  try {
    await unpack(pages, name)
  } catch (error) {
    await remove(name)
    throw error
  }
  newPages = await folderPath(name)
}

/** Starts the app's pages anew: the updated ones when there are some. */
export const restartApp = (): void => {
  if (!newPages) {
    location.replace('/')
    return
  }
  // The first call loads the new pages, the second one makes them last: neither may wait for the other's answer.
  void WebView.setServerBasePath({ path: newPages })
  void WebView.persistServerBasePath()
}
