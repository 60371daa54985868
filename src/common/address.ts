import { splitByLabel } from './addressText/labels'
import { splitName } from './addressText/likeness'
import { takePhones } from './addressText/phones'
import { toPlainText } from './addressText/plainText'
import { hasSecondReceiver, readReceiver } from './addressText/receiver'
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
  isSeveral: false,
}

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

/** Finds name, phone number and address in a pasted text, in any order. What the text doesn't contain is ''. */
export async function parse(pasted: string): Promise<ParsedAddress> {
  const regionIn = await loadRegionReader()
  const { parts, phones } = takePhones(splitByLabel(toPlainText(pasted)))
  const receiver = readReceiver(parts, regionIn)
  if (hasSecondReceiver(parts, phones, receiver, regionIn)) return { ...NOTHING, isSeveral: true }

  const { name, region, street } = receiver
  const { province, city, area } = region
  const phone = phones.find(({ mobile }) => mobile.startsWith('1')) ?? phones[0] ?? NOTHING
  const person = splitName(name)
  const { details, extension } = cleanStreet(street, province)
  return {
    name: person.name,
    mobile: phone.mobile,
    extension: phone.extension || person.extension || extension,
    province,
    city,
    area,
    details,
    isSeveral: false,
  }
}
