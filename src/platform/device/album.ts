import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { deleteCacheFile, writeCacheFile } from './cache'
import { nativePath, readFile } from './files'
import { PhoneDevice } from './native'
import { ensurePermission } from './permissions'

/** A browser has no album, so the file is downloaded. */
const saveInBrowser = async (path: string): Promise<void> => {
  const file = await readFile(path)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = `${settings.title}-${Date.now()}.${file.type.split('/')[1]?.split(/[+;]/)[0] || 'bin'}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

const save = async (path: string, isVideo: boolean): Promise<void> => {
  if (!Capacitor.isNativePlatform()) return saveInBrowser(path)
  if (!(await ensurePermission('photos-write'))) throw new Error('没有保存到相册的权限')
  const isOnDisk = nativePath(path) !== path
  const file = isOnDisk ? nativePath(path) : await writeCacheFile(await readFile(path))
  try {
    await PhoneDevice.saveToAlbum({ path: file, isVideo, album: settings.title })
  } finally {
    await deleteCacheFile(file)
  }
}

/** If `path` is a downloaded file, that is moved to the album: the path is no longer valid afterwards. */
export const saveImageToAlbum = (path: string): Promise<void> => save(path, false)
export const saveVideoToAlbum = (path: string): Promise<void> => save(path, true)
