import { Capacitor } from '@capacitor/core'
import { byHttps } from '../https'
import { newCacheFile } from './cache'
import { PhoneDevice } from './native'
import { whenHostIsFree } from './queue'
import { toTransportError, TIMEOUT, withinTime } from './transport'

export interface DownloadOptions {
  url: string
  /** The download fails after so many ms without progress. */
  stallTimeout?: number
  onProgress?: (percent: number) => void
}

export interface Download {
  /** Address of the local file, or '' if the server has refused. */
  path: string
  status: number
}

const fetchFile = async (
  url: string,
  signal: AbortSignal,
  onProgress: (share?: number) => void,
): Promise<Download> => {
  const response = await fetch(url, { signal })
  if (!response.ok) {
    void response.body?.cancel()
    return { path: '', status: response.status }
  }
  const total = Number(response.headers.get('content-length')) || 0
  const reader = response.body?.getReader()
  const parts: Uint8Array<ArrayBuffer>[] = []
  let loaded = 0
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    parts.push(part.value)
    loaded += part.value.length
    onProgress(total ? loaded / total : undefined)
  }
  const type = response.headers.get('content-type') ?? ''
  return { path: URL.createObjectURL(new Blob(parts, { type })), status: response.status }
}

const transferFile = async (
  url: string,
  timeout: number,
  onProgress: (share?: number) => void,
): Promise<Download> => {
  // Android's version of the common plugin would ask for access to all files of the phone.
  const transfer =
    Capacitor.getPlatform() === 'android' ? PhoneDevice : (await import('./plugins')).FileTransfer
  const uri = await newCacheFile(/\.\w{1,8}$/.exec(new URL(url).pathname)?.[0] ?? '')
  // The plugin reports the progress of all its downloads to every listener.
  const listener = await transfer.addListener('progress', (event) => {
    if (event.url === url) onProgress(event.lengthComputable ? event.bytes / event.contentLength : undefined)
  })
  try {
    await transfer.downloadFile({
      url,
      path: uri,
      progress: true,
      connectTimeout: timeout,
      readTimeout: timeout,
    })
    return { path: Capacitor.convertFileSrc(uri), status: 200 }
  } catch (error) {
    const status = Number((error as { data?: { httpStatus?: unknown } } | undefined)?.data?.httpStatus)
    if (status) return { path: '', status }
    throw error
  } finally {
    await listener.remove()
  }
}

/** Rejects if the connection breaks off or stalls. If the server refuses, `status` says so. */
export const httpDownload = (options: DownloadOptions): Promise<Download> => {
  const { stallTimeout = TIMEOUT, onProgress } = options
  const url = byHttps(options.url)
  return whenHostIsFree(url, () =>
    withinTime(stallTimeout, async (signal, restartTimer) => {
      let shown = -1
      const progress = (share?: number) => {
        if (signal.aborted) return
        restartTimer()
        const percent = Math.min(100, Math.floor((share ?? 0) * 100))
        if (share === undefined || percent <= shown) return
        shown = percent
        onProgress?.(percent)
      }
      const file = await (Capacitor.isNativePlatform()
        ? transferFile(url, stallTimeout, progress)
        : fetchFile(url, signal, progress))
      if (file.status === 200) progress(1)
      return file
    }),
  ).catch(async (error: unknown) => {
    throw await toTransportError(error)
  })
}
