export interface ParsedAddress {
  name: string
  mobile: string
  /** Of a virtual number, such as "0678": the number reaches the receiver only together with it. */
  extension: string
  province: string
  city: string
  /** The district. */
  area: string
  /** Street and house. */
  details: string
}

/** Districts founded since the parser's own list was made. */
const newDistricts = { '330113': '临平区', '330114': '钱塘区', '410307': '偃师区', '410308': '孟津区' }

const loadParser = async () => {
  const { AREA, ParseAddress } = await import('address-parse')
  Object.assign(AREA.area_list, newDistricts)
  // It would drop labels wherever it finds them, also inside the name of a street ("电话局巷").
  ParseAddress.ExcludeKeys = [...'：:；;，,。、']
  return new ParseAddress()
}

const personLabels = '收件人|收货人|联系人|姓名'
const placeLabels = '所在地区|所在区域|(?:收货|收件|详细)?地址'
const labels = `(?:${personLabels}|${placeLabels}|手机号码?|手机|电话号码|电话|联系方式|联系|地区|区域|省市区|邮政编码|邮编)+`
const labelBeforeValue = new RegExp(`${labels} ?(?:[:：]|(?=\\d{3}[\\d-]{4}))`, 'g')
const labelAsWord = new RegExp(
  `(^|[\\s\\d,，;；。、])(?:${labels}(?=\\s|$)|(?:${personLabels}|${placeLabels})+)`,
  'g',
)

/** The text without labels, and with mobile numbers in one piece. */
const withoutLabels = (text: string): string =>
  text
    .replace(/\s+/g, ' ')
    .replace(/(^|\D)\+?86[ -]?(?=1\d\d[ -]?\d{4}[ -]?\d{4}(?!\d))/g, '$1')
    .replace(/(1\d\d)[ -](\d{4})[ -](\d{4})(?!\d)/g, '$1$2$3')
    .replace(labelBeforeValue, ' ')
    .replace(labelAsWord, '$1 ')
    .trim()

/** "13900001111转0678" or "13900001111-0678". */
const EXTENSION = /((?:^|\D)(?:1\d{10}|0\d{2,3}-?\d{7,8}))(?: ?转 ?|-)(\d{2,6})(?![\d幢栋号楼室])/
/** "李四[0678]". */
const NAME_WITH_EXTENSION = /^(.*?) ?\[(\d+)\]$/

export function splitName(text: string): Pick<ParsedAddress, 'name' | 'extension'> {
  const [, name = text, extension = ''] = NAME_WITH_EXTENSION.exec(text) ?? []
  return { name, extension }
}

const isName = (word: string): boolean => /^[^\s\d]{1,4}[^\s\d路街道巷村镇乡区]$/.test(word)
const isHouseNumber = (word: string): boolean => /^(?:\d|[A-Z]\d*[座幢栋])/i.test(word)

/** The parser takes the shortest word for the name, even a house number, and a name that stands alone for a street. */
function mendName(name: string, details: string): Pick<ParsedAddress, 'name' | 'details'> {
  if (!name && isName(details)) return { name: details, details: '' }
  if (!isHouseNumber(name)) return { name, details }
  const words = details.split(' ')
  const index = words.map(isName).lastIndexOf(true)
  const [found = ''] = index < 0 ? [] : words.splice(index, 1)
  return { name: found, details: [...words, name].join(' ').trim() }
}

/** Name, phone number and address out of one pasted text, in any order; the best reading comes first. */
export async function parse(text: string): Promise<ParsedAddress[]> {
  const parser = await loadParser()
  const plain = withoutLabels(text)
  const [, , extension = ''] = EXTENSION.exec(plain) ?? []
  return parser.parse(plain.replace(EXTENSION, '$1 ')).map((found) => {
    const { mobile, phone, province, city, area } = found
    const person = splitName(found.name)
    const { name, details } = mendName(person.name, found.details.trim())
    return {
      name,
      details,
      extension: person.extension || extension,
      mobile: mobile || phone,
      province,
      city,
      area,
    }
  })
}
