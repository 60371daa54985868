import { HOUSE_OR_COUNTRY } from './phones'

/** The first two digits of the postcodes, by the first two characters of the province. */
const BEGINNINGS: Record<string, string> = {
  北京: '10',
  上海: '20',
  天津: '30',
  重庆: '40',
  内蒙: '01|02',
  山西: '03|04',
  河北: '05|06|07',
  辽宁: '11|12',
  吉林: '13',
  黑龙: '15|16',
  江苏: '21|22',
  安徽: '23|24',
  山东: '25|26|27',
  浙江: '31|32',
  江西: '33|34',
  福建: '35|36',
  湖南: '41|42',
  湖北: '43|44',
  河南: '45|46|47',
  广东: '51|52',
  广西: '53|54',
  贵州: '55|56',
  海南: '57',
  四川: '61|62|63|64',
  云南: '65|66|67',
  陕西: '71|72',
  甘肃: '73|74',
  宁夏: '75',
  青海: '81',
  新疆: '83|84',
  西藏: '85',
}

/**
 * Removes a postcode behind the street. Six digits can also be a door, as in "东湖花园 120302". So a postcode must fit the
 * province and follow a house number or a comma, or end like "310000".
 */
function withoutPostcode(street: string, province: string): string {
  const beginning = new RegExp(`^(?:${BEGINNINGS[province.slice(0, 2)] ?? '-'})`)
  const rest = street.replace(
    /(^|[号室户]?[\s,，(（]+)(\d{6})(?=$|[\s,，()（）])/g,
    (found, before: string, digits: string) => {
      const isApart = /^[号室户]|[\n\t,，(（]/.test(before)
      const isPostcode = digits === '000000' || (beginning.test(digits) && (isApart || digits.endsWith('00')))
      return isPostcode ? before : found
    },
  )
  return rest.replace(/[(（【[][\s,，收]*[)）\]】]/g, '')
}

/** Removes separators at both ends, and brackets that have lost their other half. */
function trimStreet(street: string): string {
  const trimmed = street.replace(/\s+/g, ' ').replace(/^[ ,，、:：/_)）】\]-]+|[ ,，、:：/_(（【[-]+$/g, '')
  // "(文一西路969号)"
  const [, whole] = /^[(（【]([^()（）【】]+)[)）】]$/.exec(trimmed) ?? []
  const count = (brackets: RegExp) => trimmed.match(brackets)?.length ?? 0
  const hasLostHalf = count(/[)）】]/g) > count(/[(（【]/g)
  return whole ?? (hasLostHalf ? trimmed.replace(/ ?[)）】]$/, '') : trimmed)
}

/** "文一西路 86 139…": the number of a house, or the country's code? Behind "3栋" it is the code. */
const isUnsure = (street: string): boolean =>
  new RegExp(`[路街道巷弄里村组队园苑庄城区] *${HOUSE_OR_COUNTRY}`).test(street)

/** The street without what doesn't belong to it. '' if it may lack the number of its house. */
export function cleanStreet(street: string, province: string): { details: string; extension: string } {
  if (isUnsure(street)) return { details: '', extension: '' }
  const text = withoutPostcode(street, province).split(HOUSE_OR_COUNTRY).join('')
  // Some platforms write the extension of the phone number behind the street: "文一西路969号[0678]".
  const [, details = '', extension = ''] =
    /^(.*?)(?: ?(?:[[【]|转)(\d{4})[\]】]?)?$/.exec(trimStreet(text)) ?? []
  // Order pages hide the house until the seller asks for it: "五常街道****", but not "969号 **急**".
  return { details: /^\D*\*\*/.test(details) ? '' : details, extension }
}
