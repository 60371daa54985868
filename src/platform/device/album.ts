import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { blobToDataUrl, nativePath, readFile } from './files'

/** On Android every app saves into an album of its own. */
const findAlbum = async (): Promise<string | undefined> => {
  if (Capacitor.getPlatform() !== 'android') return undefined
  const { Media } = await import('./plugins')
  const { path } = await Media.getAlbumsPath()
  await Media.createAlbum({ name: settings.title }).catch(() => {}) // it exists already
  return `${path}/${settings.title}`
}

/** A browser has no album: the file is downloaded. */
const saveInBrowser = async (path: string): Promise<void> => {
  const file = await readFile(path)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = `${settings.title}-${Date.now()}.${file.type.split('/')[1]?.split(/[+;]/)[0] || 'bin'}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

export const saveImageToAlbum = async (path: string): Promise<void> => {
  if (!Capacitor.isNativePlatform()) return saveInBrowser(path)
  const { Media } = await import('./plugins')
  await Media.savePhoto({
    path: await blobToDataUrl(await readFile(path)),
    albumIdentifier: await findAlbum(),
  })
}

export const saveVideoToAlbum = async (path: string): Promise<void> => {
  if (!Capacitor.isNativePlatform()) return saveInBrowser(path)
  const source = path.startsWith('blob:') ? await blobToDataUrl(await readFile(path)) : nativePath(path)
  const { Media } = await import('./plugins')
  await Media.saveVideo({ path: source, albumIdentifier: await findAlbum() })
}
