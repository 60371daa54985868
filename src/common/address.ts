export interface ParsedAddress {
  name: string
  mobile: string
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
  return new ParseAddress()
}

/** Name, phone number and address out of one pasted text, in any order; the best reading comes first. */
export async function parse(text: string): Promise<ParsedAddress[]> {
  const parser = await loadParser()
  return parser.parse(text).map(({ name, mobile, phone, province, city, area, details }) => ({
    name,
    mobile: (mobile || phone).replace(/^\+?86[-\s]?(?=1\d{10}$)/, ''),
    province,
    city,
    area,
    details,
  }))
}
