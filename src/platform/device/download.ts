import { Capacitor } from '@capacitor/core'
import { byHttps } from '../https'
import { newCacheFile } from './cache'
import { PhoneDevice } from './native'
import { inTurn } from './queue'
import { explain, TIMEOUT, withinTime } from './transport'

export interface DownloadOptions {
  url: string
  /** So many ms without progress end the download. */
  stalled?: number
  onProgress?: (percent: number) => void
}

export interface Download {
  /** The local file; empty when the server refused. */
  path: string
  status: number
}

const fetchFile = async (
  url: string,
  signal: AbortSignal,
  progress: (share?: number) => void,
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
    progress(total ? loaded / total : undefined)
  }
  const type = response.headers.get('content-type') ?? ''
  return { path: URL.createObjectURL(new Blob(parts, { type })), status: response.status }
}

const transferFile = async (
  url: string,
  stalled: number,
  progress: (share?: number) => void,
): Promise<Download> => {
  // On Android the common plugin would ask for the phone's whole storage.
  const transfer =
    Capacitor.getPlatform() === 'android' ? PhoneDevice : (await import('./plugins')).FileTransfer
  const uri = await newCacheFile(/\.\w{1,8}$/.exec(new URL(url).pathname)?.[0] ?? '')
  // The events of all transfers come mixed.
  const listener = await transfer.addListener('progress', (event) => {
    if (event.url === url) progress(event.lengthComputable ? event.bytes / event.contentLength : undefined)
  })
  try {
    await transfer.downloadFile({
      url,
      path: uri,
      progress: true,
      connectTimeout: stalled,
      readTimeout: stalled,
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

/** An HTTP failure is told by `status`; a transfer that breaks off or stands still rejects. */
export const httpDownload = (options: DownloadOptions): Promise<Download> => {
  const { stalled = TIMEOUT, onProgress } = options
  const url = byHttps(options.url)
  return inTurn(url, () =>
    withinTime(stalled, async (signal, again) => {
      let shown = -1
      const progress = (share?: number) => {
        if (signal.aborted) return
        again()
        const percent = Math.min(100, Math.floor((share ?? 0) * 100))
        if (share === undefined || percent <= shown) return
        shown = percent
        onProgress?.(percent)
      }
      const file = await (Capacitor.isNativePlatform()
        ? transferFile(url, stalled, progress)
        : fetchFile(url, signal, progress))
      if (file.status === 200) progress(1)
      return file
    }),
  ).catch(async (error: unknown) => {
    throw await explain(error)
  })
}
