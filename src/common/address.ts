import { markLabels } from './addressText/labelMarks'
import { splitByLabel } from './addressText/labels'
import { splitName } from './addressText/likeness'
import { choosePhone, takePhones } from './addressText/phones'
import { toPlainText } from './addressText/plainText'
import { isSeveral, readReceiver, withOneAddress } from './addressText/receiver'
import { regionReader, type RegionReader } from './addressText/regions'
import { cleanStreet } from './addressText/street'

export { splitName }

export interface ParsedAddress {
  name: string
  mobile: string
  /** The extension of a virtual phone number, such as "0678". Without it, calls don't reach the receiver. */
  extension: string
  province: string
  city: string
  /** The district. */
  area: string
  /** Street and house. */
  details: string
  /** The text has a phone number, but an unsure one: "139****1111", or the numbers of two people. */
  isNumberUnsure: boolean
  /** The text has a second receiver. All texts are '' then, so that nobody gets a mixture of two people. */
  isSeveral: boolean
}

const NOTHING: ParsedAddress = {
  name: '',
  mobile: '',
  extension: '',
  province: '',
  city: '',
  area: '',
  details: '',
  isNumberUnsure: false,
  isSeveral: false,
}

/** Longer texts are no receiver, and would take long to read. */
const LONGEST_TEXT = 2000

/** New districts that the package's list lacks. */
const newDistricts = {
  '320112': '江北新区',
  '330113': '临平区',
  '330114': '钱塘区',
  '350405': '沙县区',
  '350604': '龙海区',
  '350605': '长泰区',
  '410307': '偃师区',
  '410308': '孟津区',
  '431181': '祁阳市',
  '450181': '横州市',
  '513402': '会理市',
  '520581': '黔西市',
  '532302': '禄丰市',
  '540481': '米林市',
  '540581': '错那市',
  '610305': '凤翔区',
  '610981': '旬阳市',
  '653228': '和康县',
  '653229': '和安县',
  '654203': '沙湾市',
  '659011': '新星市',
  '659012': '白杨市',
}

let reader: RegionReader | undefined

async function loadRegionReader(): Promise<RegionReader> {
  const { AREA } = await import('address-parse')
  reader ??= regionReader({ ...AREA, area_list: { ...AREA.area_list, ...newDistricts } })
  return reader
}

/**
 * Tables, senders, labels and talk are read first (`splitByLabel`), then the numbers, the region, the name and the street.
 * `isSure` (names.ts) decides whether a name is asked, by what `likenessOf` thinks of each word.
 */
function readText(text: string, regionIn: RegionReader): ParsedAddress {
  const { parts, phones } = takePhones(splitByLabel(text))
  const receiver = readReceiver(parts, regionIn)
  if (isSeveral(parts, phones, receiver, regionIn)) return { ...NOTHING, isSeveral: true }

  const { name, region, street } = withOneAddress(receiver, regionIn)
  const { province, city, area } = region
  const { mobile, extension } = choosePhone(phones) ?? NOTHING
  const person = splitName(name)
  const { details, extension: lastExtension } = cleanStreet(street, province)
  return {
    ...NOTHING,
    name: person.name,
    mobile,
    extension: extension || person.extension || lastExtension,
    province,
    city,
    area,
    details,
    isNumberUnsure: !mobile && phones.length > 0,
  }
}

/** "周婷 138…": a person without a label and without an address. Of two different ones, `readText` gives none. */
function isPersonOnly(line: string, regionIn: RegionReader): boolean {
  const { name, mobile, province, details } = readText(line, regionIn)
  const hasAddress = province || details || !regionIn(line).isAlone
  return Boolean(name && mobile && !hasAddress) && markLabels(line) === line
}

/**
 * Reads the receiver below another person, who has no address. The receiver's has a label, or all stands in one line. A
 * person behind the receiver may be the new one: "换成 李四 139…".
 */
function readBelowOther(text: string, regionIn: RegionReader): ParsedAddress {
  const [first, ...below] = text.split('\n').filter((line) => line.trim())
  const marked = markLabels(text)
  const isLabelled = marked.includes('⟦name⟧') && marked.includes('⟦address⟧')
  const isApart = isPersonOnly(first, regionIn) && (below.length === 1 || isLabelled)
  const receiver = isApart ? readText(below.join('\n'), regionIn) : NOTHING
  return receiver.name && receiver.mobile && receiver.details ? receiver : { ...NOTHING, isSeveral: true }
}

/** Finds name, phone number and address in a pasted text, in any order. What the text doesn't contain is ''. */
export async function parse(pasted: string): Promise<ParsedAddress> {
  if (pasted.length > LONGEST_TEXT) return NOTHING
  const regionIn = await loadRegionReader()
  const text = toPlainText(pasted)
  const receiver = readText(text, regionIn)
  return receiver.isSeveral ? readBelowOther(text, regionIn) : receiver
}
