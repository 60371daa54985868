import { NO_REGION, regionIn, type RegionInText } from './regionInText'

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
}

/** New districts that the package's list lacks. */
const newDistricts = { '330113': '临平区', '330114': '钱塘区', '410307': '偃师区', '410308': '孟津区' }

async function loadRegionNames() {
  const { AREA } = await import('address-parse')
  return { ...AREA, area_list: { ...AREA.area_list, ...newDistricts } }
}

const personLabels = '收件人|收货人|联系人|姓名'
const placeLabels = '所在地区|所在区域|(?:收货|收件|详细)?地址'
const labels = `(?:${personLabels}|${placeLabels}|手机号码?|手机|电话号码|电话|联系方式|联系|备用|地区|区域|省市区|邮政编码|邮编|订单编?号)+`
const labelBeforeValue = new RegExp(`${labels} ?(?:[:：]|(?=\\d{3}[\\d-]{4}))`, 'g')
const labelAsWord = new RegExp(
  `(^|[\\s\\d,，;；。、])(?:${labels}(?=\\s|$)|(?:${personLabels}|${placeLabels})+)`,
  'g',
)

/** Removes labels, order numbers and postcodes, and the spaces and hyphens within phone numbers. */
const plainText = (text: string): string =>
  text
    .replace(/\s+/g, ' ')
    .replace(/(^|\D)\+?86[ -]?(?=1\d\d[ -]?\d{4}[ -]?\d{4}(?!\d))/g, '$1')
    .replace(/(1\d\d)[ -](\d{4})[ -](\d{4})(?!\d)/g, '$1$2$3')
    .replace(labelBeforeValue, ' ')
    .replace(labelAsWord, '$1 ')
    .replace(/[：:；;，,。、]/g, ' ')
    .replace(/(?:\d{6}-)?\d{12,}/g, ' ')
    .replace(/(^| )\d{6}(?= |$)/g, ' ')
    .replace(/(\d{7}) ?\/(?= ?\d{7})/g, '$1 ')

/** A phone number, also a virtual one with its extension: "13900001111转0678" or "13900001111-0678". */
const NUMBER = /(^|\D)(1\d{10}|0\d{2,3}-?\d{7,8})(?!\d)(?:(?: ?转 ?|-)(\d{2,6})(?![\d幢栋号楼室]))?/g
/** Replaces the first phone number in the text, to remember its place. */
const MARK = '\n'
/** "李四[0678]": some platforms write the extension behind the name. */
const NAME_WITH_EXTENSION = /^(.*?) ?\[(\d+)\]$/

export function splitName(text: string): Pick<ParsedAddress, 'name' | 'extension'> {
  const [, name = text, extension = ''] = NAME_WITH_EXTENSION.exec(text) ?? []
  return { name, extension }
}

const isName = (word = ''): boolean => {
  const { name } = splitName(word)
  return name.length > 1 && name.length < 6 && !/\d|[路街道巷村镇乡区]$/.test(name)
}

/**
 * The name comes before the region or next to the phone number. If two words could be the name, it stays empty, and the
 * form asks the user.
 */
function splitPerson(before: string, after: string): Pick<ParsedAddress, 'name' | 'details'> {
  const lead = before.replace(/\s+/g, ' ').trim()
  if (lead && !/\d/.test(splitName(lead).name)) return { name: lead, details: after }
  const [left, right] = `${before} ${after}`.split(MARK).map((part) => part.split(' ').filter(Boolean))
  const isLeft = isName(left.at(-1))
  const name = right && isLeft !== isName(right[0]) ? (isLeft ? left.pop() : right.shift()) : ''
  return { name: name ?? '', details: [...left, ...(right ?? [])].join(' ') }
}

/** Splits the text around the region into name and street. A single word without a region is a name. */
function personBeside({ start, end, province }: RegionInText, text: string) {
  if (province) return splitPerson(text.slice(0, start), text.slice(end))
  return text.trim().includes(' ') ? splitPerson('', text) : splitPerson(text, '')
}

/** Finds name, phone number and address in a pasted text, in any order. What the text doesn't contain is ''. */
export async function parse(pasted: string): Promise<ParsedAddress> {
  const numbers: string[][] = []
  const text = plainText(pasted).replace(NUMBER, (_, before: string, number: string, extension = '') => {
    numbers.push([number, extension])
    return before + (numbers.length > 1 ? ' ' : MARK)
  })
  const [[mobile, extension] = ['', '']] = numbers
  const found = regionIn(text, await loadRegionNames())
  const region = found.isWord && !personBeside(found, text).name ? NO_REGION : found
  const { name, details } = personBeside(region, text)
  const person = splitName(name)
  const { province, city, area } = region
  return {
    name: person.name,
    extension: person.extension || extension,
    mobile,
    province,
    city,
    area,
    details: details.replace(/\s+/g, ' ').replace(/^[ /-]+| $/g, ''),
  }
}
