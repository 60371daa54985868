import { fileToBase64, httpDownload } from '@/platform'

/** Addresses that stay http: the stand-in server has no certificate. */
const LOOPBACK = /^http:\/\/(localhost|127\.\d+\.\d+\.\d+|\[::1\])([:/]|$)/

const secure = (url: string): string => (LOOPBACK.test(url) ? url : url.replace(/^http:\/\//, 'https://'))

/** The type by the address's extension: the picture search needs it, and the picture's server may name another one. */
export function imageTypeOf(url: string): string {
  const ending = /\.(png|jpg|jpeg|gif|bmp|webp)/i.exec(url)?.[1]
  if (ending) return `image/${ending === 'jpg' ? 'jpeg' : ending.toLowerCase()}`
  return /webp_m_/i.test(url) ? 'image/webp' : 'image/jpeg'
}

/** Returns a local file or a picture from the web as "data:…;base64,…". */
export async function imagePathToBase64(path: string): Promise<string> {
  if (!path.startsWith('http')) return fileToBase64(path)
  const url = secure(path)
  const file = await httpDownload({ url }).catch((error: Error) => {
    throw new Error(`下载失败: ${error.message}`)
  })
  if (file.status !== 200) throw new Error(`下载失败，状态码: ${file.status}`)
  const address = await fileToBase64(file.path).finally(() => URL.revokeObjectURL(file.path))
  return `data:${imageTypeOf(url)};base64,${address.slice(address.indexOf(',') + 1)}`
}
