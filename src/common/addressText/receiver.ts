import type { Part } from './labels'
import { findName, placesIn, trimWord, type NameAndStreet } from './names'
import { isHouse, isUsualName, mayBePerson } from './likeness'
import { PHONE, withoutPhones, type Phone } from './phones'
import { NO_REGION, type RegionInText, type RegionReader } from './regions'

interface ReceiverInText extends NameAndStreet {
  region: RegionInText
}

const textOf = (parts: Part[], ...labels: Part['label'][]): string =>
  parts
    .filter(({ label }) => labels.includes(label))
    .map(({ text }) => text)
    .join('\n')

/**
 * The street stands behind the region, or before it: "详细地址：3栋 所在地区：浙江省杭州市余杭区五常街道". What else may stand
 * before it is removed by `streetIn`.
 */
function readPlace(text: string, regionIn: RegionReader, streetIn = (before: string) => before) {
  const region = regionIn(text)
  const street = `${text.slice(region.end)} ${streetIn(text.slice(0, region.start))}`
  return { region, street: withoutPhones(street).trim() }
}

/** A labelled name is taken as it stands, up to a phone number or a region: "收货人：李四 浙江省…". */
function splitLabelledName(text: string, regionIn: RegionReader): { name: string; rest: string } {
  const [value] = text.split(/[\t,，☎]/)
  const { start, isVague } = regionIn(value)
  const end = start && !isVague && value[start - 1] === ' ' ? start : value.length
  const [name] = /^\p{Script=Han}+(?=[ 、])|^[a-z]+(?= +\p{Script=Han})/iu.exec(value) ?? ['']
  // "收货人：李四 谢谢"
  if (mayBePerson(name)) return { name, rest: text.slice(name.length) }
  return { name: trimWord(value.slice(0, end)), rest: text.slice(end) }
}

/** Finds the receiver in a text without labels. */
function guessReceiver(text: string, regionIn: RegionReader): ReceiverInText {
  const region = regionIn(text)
  const found = findName(text.slice(0, region.start), text.slice(region.end))
  // A word such as "黄山" is the name if nothing else is.
  if (region.province && (found.name || !region.isVague)) return { region, ...found }
  const alone = findName('', text)
  // Without a phone number, "今天能发货吗" is no name.
  const isName = text.includes(PHONE) || isUsualName(alone.name)
  return { region: NO_REGION, ...(isName ? alone : { name: '', street: text }) }
}

/** Finds the name beside a labelled address. An unusual one has to stand at the phone number. */
function findNameBeside(street: string, rest: string): NameAndStreet {
  if (!/\p{L}/u.test(rest)) {
    const found = findName('', street)
    return isUsualName(found.name) ? found : { name: '', street }
  }
  const found = findName('', rest)
  const isName = isUsualName(found.name) || rest.includes(PHONE)
  return { name: isName ? found.name : '', street: `${street} ${found.street}` }
}

/** "河南省" and "浙江省杭州市文一西路", but not "杭州市小李" or "江宁" */
function isRegion(name: string, regionIn: RegionReader): boolean {
  const { isAlone, isVague, end } = regionIn(name)
  return !isAlone || (!isVague && end === name.length)
}

/** What stands behind a label is that value, whatever it looks like. Only the rest is guessed. */
export function readReceiver(parts: Part[], regionIn: RegionReader): ReceiverInText {
  const names: string[] = []
  const unlabelled = parts.flatMap(({ label, text }) => {
    if (label !== 'name') return label ? [] : text
    const { name, rest } = splitLabelledName(text, regionIn)
    // "收件：浙江省杭州市余杭区文一西路969号 李四 139…"
    if (isHouse(name) || isRegion(name, regionIn)) return text
    // "收货人：果子 几天到", but not "李 四"
    const isUnsure = /[^ ]{2,}[ 、]+\p{Script=Han}/u.test(name)
    names.push(isUnsure ? '' : name)
    return rest
  })
  const name = new Set(names).size === 1 ? names[0] : ''
  const rest = unlabelled.join('\n')
  const address = textOf(parts, 'region', 'address')
  const { region, street } = readPlace(address, regionIn)

  // "浙江省杭州市余杭区 详细地址：上海城3栋"
  const hasRegion = region.area || (region.province && !regionIn(rest).area)
  if (hasRegion && street && !address.includes(PHONE)) {
    if (names.length) return { name, region, street: `${street} ${placesIn(rest)}` }
    return { region, ...findNameBeside(street, rest) }
  }
  if (!names.length) return guessReceiver(parts.map(({ text }) => text).join('\n'), regionIn)
  const text = [textOf(parts, 'region'), rest, textOf(parts, 'address')].join('\n')
  return { name, ...readPlace(text, regionIn, placesIn) }
}

const lettersOf = (text: string): string => text.replace(/[^\p{L}\d]/gu, '')

/** The region that the street names once more. A development zone is part of a district: "武侯区 成都高新区天府大道". */
function secondRegion({ region, street }: ReceiverInText, regionIn: RegionReader): RegionInText | undefined {
  const other = regionIn(street)
  const isZone = other.city === region.city && /(?:高新|开发|工业园)区$/.test(other.area)
  return other.area && !other.isAlone && !isZone ? other : undefined
}

/** Whether another number stands apart from the receiver's: "李四 139… 王五 138…". */
function hasOtherNumber(parts: Part[], phones: Phone[], receiver: string): boolean {
  // What stands before each unlabelled number.
  const texts = textOf(parts, '', 'address', 'name').split(PHONE).slice(0, -1)
  // "电话：139… 王五 138…"
  if (phones.some(({ label }) => label)) return texts.length > 0
  const [before = '', ...between] = texts
  // "李四 139… 文一西路969号 138…" is one person's line.
  const isOneLine = receiver && trimWord(before).endsWith(receiver) && !between.join('').includes('\n')
  return between.length > 0 && !isOneLine
}

/** Two mobile numbers that may be two people's: they stand apart, or the text has a second region. */
export function isSeveral(
  parts: Part[],
  phones: Phone[],
  receiver: ReceiverInText,
  regionIn: RegionReader,
): boolean {
  // An incomplete number is '' here, and may be the second receiver's.
  const mobiles = phones.flatMap(({ mobile }) => (/^(?:1|$)/.test(mobile) ? mobile : []))
  if (new Set(mobiles).size < 2) return false
  return hasOtherNumber(parts, phones, receiver.name) || secondRegion(receiver, regionIn) !== undefined
}

/** What order pages write between the region and the buyer's own text, which often begins with the region again. */
const TOWN = /^\p{Script=Han}+(?:街道|[镇乡]|苏木)$/u

/** Of two different addresses, the user has to choose. */
export function withOneAddress(receiver: ReceiverInText, regionIn: RegionReader): ReceiverInText {
  const other = secondRegion(receiver, regionIn)
  if (!other) return receiver
  const { name, region, street } = receiver
  const first = lettersOf(street.slice(0, other.start).replace(name, ''))
  const second = street.slice(other.end)
  // "余杭区 五常街道 浙江省杭州市余杭区五常街道文一西路969号". What follows may be another receiver's address.
  const isRepeated = lettersOf(second).startsWith(first)
  if (other.code === region.code && (isRepeated || TOWN.test(first)))
    return withOneAddress({ ...receiver, street: isRepeated ? second : `${first} ${second}` }, regionIn)
  // "所在地区：浙江省杭州市余杭区 详细地址：浙江省杭州市西湖区文三路1号" has only one street.
  return { name, region: NO_REGION, street: first ? '' : street }
}
