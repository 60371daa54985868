import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { byHttps } from '../https'
import { whenHostIsFree } from './queue'

/**
 * False for local files. Their addresses can be shown by the web view: "blob:…" for chosen pictures, and on phones
 * "…/_capacitor_file_/…" for files on the disk.
 */
export const isRemote = (path: string): boolean =>
  /^https?:/i.test(path) && !path.includes('/_capacitor_file_/')

/** The "file://…" address of a local file, for plugins. */
export const nativePath = (path: string): string =>
  path.replace(/^[\w-]+:\/\/[^/]+\/_capacitor_file_/, 'file://')

const blobToDataUrl = (blob: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error ?? new Error('文件读取失败'))
    reader.readAsDataURL(blob)
  })

export const blobToBase64 = async (blob: Blob): Promise<string> => {
  const address = await blobToDataUrl(blob)
  return address.slice(address.indexOf(',') + 1)
}

/** For phones. Native requests aren't limited by cross-origin rules, and carry the same cookies as the API calls. */
const readRemote = async (address: string): Promise<Blob> => {
  const url = byHttps(address)
  const { status, headers, data } = await whenHostIsFree(url, () =>
    CapacitorHttp.get({ url, responseType: 'blob', connectTimeout: 60_000, readTimeout: 60_000 }),
  )
  if (status !== 200) throw new Error(`HTTP ${status}`)
  const type = Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? ''
  return (await fetch(`data:${type.split(';')[0]};base64,${String(data).replace(/\s/g, '')}`)).blob()
}

/** The content of a local file, a data address or a web address. */
export const readFile = async (path: string): Promise<Blob> => {
  if (Capacitor.isNativePlatform() && isRemote(path)) return readRemote(path)
  const response = await (isRemote(path) ? whenHostIsFree(path, () => fetch(path)) : fetch(path))
  if (!response.ok) throw new Error(`HTTP ${response.status}`)
  return response.blob()
}

/** A local file or a web address as "data:…;base64,…". */
export const fileToBase64 = async (path: string): Promise<string> =>
  path.startsWith('data:') ? path : blobToDataUrl(await readFile(path))
