import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { FileTransfer } from '@capacitor/file-transfer'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { Network } from '@capacitor/network'
import { blobToBase64, readFile } from './files'
import { inTurn } from './queue'

export type TransportReason = 'timeout' | 'network' | 'other'

export class TransportError extends Error {
  constructor(
    public reason: TransportReason,
    message: string = reason,
  ) {
    super(message)
    this.name = 'TransportError'
  }
}

export interface HttpReply {
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  body: string
}

export interface RequestOptions {
  url: string
  method?: string
  headers?: Record<string, string>
  body?: string
  /** In ms, from the moment the request leaves the queue. */
  timeout?: number
}

export interface UploadOptions {
  url: string
  filePath?: string
  /** Form field of the file. */
  name: string
  fileType?: 'image' | 'video'
  fields?: Record<string, string | number | boolean | null | undefined>
  headers?: Record<string, string>
  timeout?: number
}

export interface DownloadOptions {
  url: string
  /** So many ms without progress end the download. */
  stalled?: number
  onProgress?: (percent: number) => void
}

const TIMEOUT = 60_000

/** Gives `work` a signal that fires after `timeout` ms; `again` starts the time anew. */
const withinTime = async <T>(
  timeout: number,
  work: (signal: AbortSignal, again: () => void) => Promise<T>,
): Promise<T> => {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    return await new Promise<T>((resolve, reject) => {
      const again = () => {
        clearTimeout(timer)
        timer = setTimeout(() => {
          reject(new TransportError('timeout'))
          controller.abort()
        }, timeout)
      }
      again()
      work(controller.signal, again).then(resolve, reject)
    })
  } finally {
    clearTimeout(timer)
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** What Android calls its failures; iOS has one name for all that happen on the way. */
const LOST =
  /^(UnknownHost|Connect|NoRouteToHost|Socket|SSL\w*|EOF|Protocol|PortUnreachable)Exception$|^NSURLErrorDomain$/

const explain = async (error: unknown): Promise<TransportError> => {
  if (error instanceof TransportError) return error
  const message = messageOf(error)
  // The only TypeError of `fetch` that is not the network's fault is an address that can't be read.
  if (!Capacitor.isNativePlatform())
    return new TransportError(
      error instanceof TypeError && !/url/i.test(message) ? 'network' : 'other',
      message,
    )
  const code = String((error as { code?: unknown } | undefined)?.code ?? '')
  if (code === 'SocketTimeoutException') return new TransportError('timeout', message)
  const { connected } = await Network.getStatus().catch(() => ({ connected: true }))
  return new TransportError(!connected || LOST.test(code) ? 'network' : 'other', message)
}

const lowerCase = (headers: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))

const send = (
  url: string,
  timeout: number,
  work: (signal: AbortSignal) => Promise<HttpReply>,
): Promise<HttpReply> =>
  inTurn(url, () => withinTime(timeout, work)).catch(async (error: unknown) => {
    throw await explain(error)
  })

const fetchReply = async (url: string, init: RequestInit): Promise<HttpReply> => {
  const response = await fetch(url, init)
  return {
    status: response.status,
    headers: Object.fromEntries(response.headers.entries()),
    body: await response.text(),
  }
}

const nativeReply = async (
  options: Parameters<typeof CapacitorHttp.request>[0],
  timeout: number,
): Promise<HttpReply> => {
  // Our own timer tells a time-out apart; the phone's, a little later, only frees the connection.
  const limits = { connectTimeout: timeout + 1000, readTimeout: timeout + 1000 }
  const { status, headers, data } = await CapacitorHttp.request({
    ...options,
    ...limits,
    responseType: 'text',
  })
  // The phone has already read a JSON body.
  return { status, headers: lowerCase(headers), body: typeof data === 'string' ? data : JSON.stringify(data) }
}

export const httpRequest = (options: RequestOptions): Promise<HttpReply> => {
  const { url, method = 'GET', headers = {}, body, timeout = TIMEOUT } = options
  return send(url, timeout, (signal) =>
    Capacitor.isNativePlatform()
      ? nativeReply({ url, method, headers, data: body }, timeout)
      : fetchReply(url, { method, headers, body, signal }),
  )
}

const withoutType = (headers: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(headers).filter(([name]) => name.toLowerCase() !== 'content-type'))

/** Sends one local file with its form fields. Missing fields are left out. */
export const httpUpload = async (options: UploadOptions): Promise<HttpReply> => {
  const { url, filePath, name, fileType = 'image', timeout = TIMEOUT } = options
  const headers = withoutType(options.headers ?? {})
  const fields = Object.entries(options.fields ?? {}).flatMap(([key, value]) =>
    value === undefined || value === null ? [] : [{ key, value: String(value) }],
  )
  const file = filePath ? await readFile(filePath) : undefined
  const type = file?.type || (fileType === 'video' ? 'video/mp4' : 'image/jpeg')
  const fileName = `${fileType}.${type.split('/')[1]?.split(/[+;]/)[0]?.replace('quicktime', 'mov') ?? 'bin'}`

  if (!Capacitor.isNativePlatform()) {
    const form = new FormData()
    for (const { key, value } of fields) form.append(key, value)
    if (file) form.append(name, file.type ? file : new Blob([file], { type }), fileName)
    return send(url, timeout, (signal) => fetchReply(url, { method: 'POST', headers, body: form, signal }))
  }
  const data: Record<string, string>[] = fields.map((field) => ({ type: 'string', ...field }))
  if (file) {
    data.push({ type: 'base64File', key: name, value: await blobToBase64(file), contentType: type, fileName })
  }
  const formHeaders = {
    ...headers,
    'Content-Type': `multipart/form-data; boundary=----${crypto.randomUUID()}`,
  }
  return send(url, timeout, () =>
    nativeReply({ url, method: 'POST', headers: formHeaders, data, dataType: 'formData' }, timeout),
  )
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
  const total = Number(response.headers.get('content-length')) || 0
  const reader = response.body?.getReader()
  const parts: Uint8Array<ArrayBuffer>[] = []
  let loaded = 0
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    parts.push(part.value)
    loaded += part.value.length
    progress(total ? loaded / total : undefined)
  }
  if (!response.ok) return { path: '', status: response.status }
  const type = response.headers.get('content-type') ?? ''
  return { path: URL.createObjectURL(new Blob(parts, { type })), status: response.status }
}

let downloads = 0

const transferFile = async (
  url: string,
  stalled: number,
  progress: (share?: number) => void,
): Promise<Download> => {
  const ending = /\.\w{1,8}$/.exec(new URL(url).pathname)?.[0] ?? ''
  const { uri } = await Filesystem.getUri({
    directory: Directory.Cache,
    path: `download-${Date.now()}-${++downloads}${ending}`,
  })
  // The events of all transfers come mixed.
  const listener = await FileTransfer.addListener('progress', (event) => {
    if (event.url === url) progress(event.lengthComputable ? event.bytes / event.contentLength : undefined)
  })
  try {
    await FileTransfer.downloadFile({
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
export const httpDownload = ({ url, stalled = TIMEOUT, onProgress }: DownloadOptions): Promise<Download> =>
  inTurn(url, () =>
    withinTime(stalled, async (signal, again) => {
      let shown = -1
      const progress = (share?: number) => {
        again()
        const percent = Math.min(100, Math.floor((share ?? 0) * 100))
        if (signal.aborted || share === undefined || percent <= shown) return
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
