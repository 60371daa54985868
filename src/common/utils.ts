import { copyText, dialPhone, drawImage, fileToBase64, imageInfo } from '@/platform'
import { Format } from './date'
import { showSuccess } from './feedback'
import { isAmount, isMobile } from './validators'
import { copyable } from './shown'

/** Copies the value, if there is one. Without a message, the phone shows its own notice. */
function copy(value: unknown, message = ''): void {
  const text = copyable(value)
  if (!text) return
  copyText(text, { silent: message !== '' }).then(
    () => message && showSuccess(message),
    () => {},
  )
}

const makePhoneCall = (phone: string | number): void => dialPhone(String(phone ?? '').trim())

/** Replaces the characters from `start` to `end` (included), for example to hide digits of a phone number. */
function replacestring(
  value: string | number | null | undefined,
  replacement: string,
  start: number,
  end: number,
): string {
  const text = String(value ?? '')
  if (!replacement || text.length < start) return text
  return text ? text.slice(0, start) + replacement + text.slice(end + 1) : ''
}

/** Parts of a pattern, and how `Format` writes them. */
const timeParts = { yyyy: 'yyyy', mm: '-MM', dd: '-dd', hh: ' h', MM: ':m', ss: ':s' }

/** Writes Unix seconds in local time. The pattern only chooses the parts: "mm" is the month, "MM" the minutes. */
function getTimeToTimestamp(seconds: number | string, pattern = 'yyyy-mm-dd hh:MM:ss'): string {
  const parts = Object.entries(timeParts).filter(([word]) => pattern.includes(word))
  return Format(new Date(Number(seconds) * 1000), parts.map(([, part]) => part).join(''))
}

/** The reverse: the Unix seconds of a date. */
const getTimestampToDate = (date: Date | string): number => Math.floor(new Date(date).getTime() / 1000)

function checkFormInput(value: unknown, kind: string): boolean {
  if (kind === 'mobile') return isMobile(value)
  return kind === 'amount' && isAmount(value)
}

/** True for missing values, false, 0, NaN, "", [] and {}. */
function checkNullData(value: unknown): boolean {
  if (!value) return true
  if (Array.isArray(value)) return value.length === 0
  const isRecord = Object.prototype.toString.call(value) === '[object Object]'
  return isRecord && Object.keys(value).length === 0
}

/** Returns the picture as a PNG data address. With both limits it is scaled up or down to fit them. PNG has no quality. */
async function compressImage(
  image: { path: string },
  _quality = 0.92,
  maxWidth?: number,
  maxHeight?: number,
): Promise<string> {
  const { path } = image
  if (!maxWidth || !maxHeight) return drawImage({ path, type: 'image/png' })
  const { width, height } = await imageInfo(path)
  const scale = Math.min(maxWidth / width, maxHeight / height)
  return drawImage({ path, type: 'image/png', width: width * scale, height: height * scale })
}

const imagePathToBase64 = (path: string): Promise<string> => fileToBase64(path)

function base64ToBlob(address: string): Blob {
  const comma = address.indexOf(',')
  const type = /:(.*?);/.exec(address.slice(0, comma))?.[1] ?? ''
  return new Blob([Uint8Array.from(atob(address.slice(comma + 1)), (unit) => unit.charCodeAt(0))], { type })
}

function rgbToHex(color: string): string {
  const found = /^rgb\((\d+),\s*(\d+),\s*(\d+)\)$/.exec(color)
  if (!found) return ''
  return `#${found
    .slice(1)
    .map((part) => Number(part).toString(16).padStart(2, '0'))
    .join('')}`
}

function hexToRgb(color: string, alpha: number | string = 1): string {
  const digits = color.replace('#', '')
  const [red, green, blue] = [0, 2, 4].map((start) => parseInt(digits.slice(start, start + 2), 16))
  return `RGB(${red}, ${green}, ${blue},${alpha})`
}

/** Text for `<ph-rich-text>`, which removes scripts itself. Never use it with `v-html`. */
const htmlParserToRichText = (html: string): string => html ?? ''

/** Removes every element of this tag that begins and ends on one line. */
function htmlParserRemoveTag(html: string, tag: string): string {
  const name = tag.replace(/[^\w-]/g, '')
  return (html ?? '').replace(new RegExp(`<${name}(?:\\s[^>]*)?>.*?</${name}\\s*>`, 'gi'), '')
}

function isTextInclude(text: string, list: string[], mode = 'includeOne'): boolean {
  if (typeof text !== 'string') throw new Error('text 参数错误有误，只能是String类型')
  if (!Array.isArray(list)) throw new Error('arr 参数错误有误，只能是Array类型')
  if (mode === 'includeOne') return list.some((part) => text.includes(part))
  if (mode === 'includeAll') return list.every((part) => text.includes(part))
  throw new Error('type 参数错误有误，只能是includeOne或includeAll')
}

const weigh = (text: string, index: number): number => (text.charCodeAt(index) > 255 ? 2 : 1)

/** The length of a title as shop platforms count it: a Chinese character counts 2. */
function getTextLength(text: unknown, fallback?: number): number {
  if (typeof text !== 'string') {
    if (fallback !== undefined) return fallback
    throw new Error('getTextLength 参数必须为字符串')
  }
  let length = 0
  for (let index = 0; index < text.length; index++) length += weigh(text, index)
  return length
}

/** Cuts the text to that length, counted the same way. */
function getLimitText(text: string, limit: number): string {
  if (typeof text !== 'string') return text
  let length = 0
  for (let index = 0; index < text.length; index++) {
    length += weigh(text, index)
    if (length > limit) return text.slice(0, index)
  }
  return text
}

/** Part of the first files that the app loads. So modules with a package (`./formula`, `./coordinates`) are not in here. */
export const utils = {
  copy,
  makePhoneCall,
  replacestring,
  getTimeToTimestamp,
  getTimestampToDate,
  checkFormInput,
  checkNullData,
  compressImage,
  imagePathToBase64,
  base64ToBlob,
  rgbToHex,
  hexToRgb,
  htmlParserToRichText,
  htmlParserRemoveTag,
  isTextInclude,
  getTextLength,
  getLimitText,
}
