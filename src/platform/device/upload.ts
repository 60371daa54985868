import { Capacitor } from '@capacitor/core'
import { deleteCacheFile, writeCacheFile } from './cache'
import { blobToBase64, readFile } from './files'
import { PhoneDevice } from './native'
import { whenHostIsFree } from './queue'
import {
  toTransportError,
  fetchReply,
  nativeReply,
  send,
  TIMEOUT,
  TransportError,
  type HttpReply,
} from './transport'

interface UploadOptions {
  url: string
  filePath?: string
  /** Form field of the file. */
  name: string
  fileType?: 'image' | 'video'
  fields?: Record<string, string | number | boolean | null | undefined>
  headers?: Record<string, string>
  timeout?: number
}

interface Form {
  fields: { key: string; value: string }[]
  file?: { key: string; content: Blob; type: string; name: string }
}

const makeForm = async ({
  filePath,
  name,
  fileType = 'image',
  fields = {},
}: UploadOptions): Promise<Form> => {
  const texts = Object.entries(fields).flatMap(([key, value]) =>
    value === undefined || value === null ? [] : [{ key, value: String(value) }],
  )
  if (!filePath) return { fields: texts }
  const content = await readFile(filePath)
  const type = content.type || (fileType === 'video' ? 'video/mp4' : 'image/jpeg')
  const ending = type.split('/')[1]?.split(/[+;]/)[0]?.replace('quicktime', 'mov') ?? 'bin'
  return { fields: texts, file: { key: name, content, type, name: `${fileType}.${ending}` } }
}

/**
 * Rejects as soon as the phone has lost its network. Its HTTP client may go on waiting for the time-out: minutes for a
 * photo. Meanwhile the next uploads would wait for a free connection.
 */
const whileOnline = <T>(transfer: Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    const onOffline = () => reject(new TransportError('network'))
    window.addEventListener('offline', onOffline)
    transfer.finally(() => window.removeEventListener('offline', onOffline)).then(resolve, reject)
  })

const sendInBrowser = (url: string, headers: Record<string, string>, form: Form, timeout: number) => {
  const body = new FormData()
  for (const { key, value } of form.fields) body.append(key, value)
  const { file } = form
  if (file) body.append(file.key, new Blob([file.content], { type: file.type }), file.name)
  return send(url, timeout, (signal) =>
    whileOnline(fetchReply(url, { method: 'POST', headers, body, signal })),
  )
}

const sendFromPhone = async (url: string, headers: Record<string, string>, form: Form, timeout: number) => {
  const data: Record<string, string>[] = form.fields.map((field) => ({ type: 'string', ...field }))
  if (form.file) {
    const { key, content, type, name } = form.file
    data.push({
      type: 'base64File',
      key,
      value: await blobToBase64(content),
      contentType: type,
      fileName: name,
    })
  }
  return send(url, timeout, () =>
    whileOnline(nativeReply({ url, method: 'POST', headers, data, dataType: 'formData' }, timeout)),
  )
}

/** Larger files (in bytes) are sent from the disk: as a single Base64 text they wouldn't fit into a phone's memory. */
const LARGE = 8 * 1024 * 1024

/** The request's body, in the format multipart/form-data. */
export const formBody = ({ fields, file }: Form, boundary: string): Blob => {
  const part = (about: string) => `--${boundary}\r\nContent-Disposition: form-data; ${about}\r\n`
  const texts = fields.map(({ key, value }) => `${part(`name="${key}"`)}\r\n${value}\r\n`)
  const content = file
    ? [
        `${part(`name="${file.key}"; filename="${file.name}"`)}Content-Type: ${file.type}\r\n\r\n`,
        file.content,
        '\r\n',
      ]
    : []
  return new Blob([...texts, ...content, `--${boundary}--\r\n`])
}

const sendFromDisk = async (url: string, headers: Record<string, string>, body: Blob, timeout: number) => {
  const path = await writeCacheFile(body)
  try {
    // The time-out counts only while nothing is sent: as a limit for the whole upload it would end large files on weak networks.
    return await whenHostIsFree(url, () => whileOnline(PhoneDevice.sendFile({ url, path, headers, timeout })))
  } catch (error) {
    throw await toTransportError(error)
  } finally {
    await deleteCacheFile(path)
  }
}

/**
 * In bytes per ms: as slow as this, a photo is still sent when several share a weak line. The time-out is meant for
 * silence, but neither `fetch` nor the phone's HTTP plugin reports how much has been sent. So it grows with the file.
 */
const SLOWEST = 5

/** Sends a local file with form fields. Fields that are null or undefined are left out. */
export const httpUpload = async (options: UploadOptions): Promise<HttpReply> => {
  const { url, timeout: silence = TIMEOUT } = options
  const headers = Object.fromEntries(
    Object.entries(options.headers ?? {}).filter(([name]) => name.toLowerCase() !== 'content-type'),
  )
  const form = await makeForm(options)
  const size = form.file?.content.size ?? 0
  const timeout = silence + size / SLOWEST
  if (!Capacitor.isNativePlatform()) return sendInBrowser(url, headers, form, timeout)

  const boundary = `----form${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
  const formHeaders = { ...headers, 'Content-Type': `multipart/form-data; boundary=${boundary}` }
  return size > LARGE
    ? sendFromDisk(url, formHeaders, formBody(form, boundary), silence)
    : sendFromPhone(url, formHeaders, form, timeout)
}
