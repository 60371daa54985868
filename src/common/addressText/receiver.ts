import type { Part } from './labels'
import { findName, placesIn, trimWord, type NameAndStreet } from './names'
import { isUsualName } from './likeness'
import { PHONE, type Phone } from './phones'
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
  return { region, street: `${text.slice(region.end)} ${streetIn(text.slice(0, region.start))}`.trim() }
}

/** A labelled name is taken as it stands, up to a phone number or a region: "收货人：李四 浙江省…". */
function splitLabelledName(text: string, regionIn: RegionReader): { name: string; rest: string } {
  const [value] = text.split(/[\t,，☎]/)
  const { start, isVague } = regionIn(value)
  const end = start && !isVague && value[start - 1] === ' ' ? start : value.length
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

/** What stands behind a label is that value, whatever it looks like. Only the rest is guessed. */
export function readReceiver(parts: Part[], regionIn: RegionReader): ReceiverInText {
  const names: string[] = []
  const unlabelled = parts.flatMap(({ label, text }) => {
    if (label !== 'name') return label ? [] : text
    const { name, rest } = splitLabelledName(text, regionIn)
    names.push(name)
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
    if (!/\p{L}/u.test(rest)) return { region, ...findName('', street) }
    const found = findName('', rest)
    return { region, name: found.name, street: `${street} ${found.street}` }
  }
  if (!names.length) return guessReceiver(parts.map(({ text }) => text).join('\n'), regionIn)
  const text = [textOf(parts, 'region'), rest, textOf(parts, 'address')].join('\n')
  return { name, ...readPlace(text.split(PHONE).join(' '), regionIn, placesIn) }
}

/** The street has a second region, or another phone number doesn't stand beside the first. */
export function hasSecondReceiver(
  parts: Part[],
  phones: Phone[],
  { region, street }: ReceiverInText,
  regionIn: RegionReader,
): boolean {
  const other = regionIn(street)
  // "武侯区 成都高新区天府大道": a development zone is part of a district.
  const isZone = other.city === region.city && /(?:高新|开发|工业园)区$/.test(other.area)
  const isOnePhone = new Set(phones.map(({ mobile }) => mobile)).size < 2
  const places = textOf(parts, '', 'address', 'name').split(PHONE).length - 1
  return (other.area && !other.isAlone && !isZone) || (!isOnePhone && places > 1)
}
