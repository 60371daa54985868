import {
  isMunicipality,
  placesOf,
  readName,
  type NameInText,
  type Place,
  type RegionLists,
} from './placeNames'

export interface RegionInText {
  /** The region's position in the text. */
  start: number
  end: number
  /** The official code of the last place: two digits for a province, four for a city, six for a district. */
  code: string
  province: string
  city: string
  /** The district. */
  area: string
  /** The text names only one of the three. */
  isAlone: boolean
  /** A single name without its ending, such as "黄山", which may also be a person's name. */
  isVague: boolean
}

export type RegionReader = (text: string) => RegionInText

export const NO_REGION: RegionInText = {
  start: 0,
  end: 0,
  code: '',
  province: '',
  city: '',
  area: '',
  isAlone: true,
  isVague: false,
}

interface Found extends NameInText {
  place: Place
}

const SEPARATORS = /^[\s,，、/>·_()（）【】[\]-]*/
/** Stands in place of a city: "北京市 市辖区 朝阳区", "湖北省-省直辖县-仙桃市". */
const NO_CITY = /^(?:市?辖区|(?:省|自治区)?直辖(?:县级)?(?:行政(?:区划|单位))?县?)/
/** "重庆市 县 城口县" */
const NO_CITY_IN_MUNICIPALITY = /^(?:市?辖区|县)/
/** After a short name, these belong to another place, a street or a building: "朝阳区", "北京西路", "浙江大学". */
const OTHER_NAME =
  /^(?:[省市区县旗盟州镇乡道门站村祠寺庙]|(?:[东南西北中][一二三四五六]|[^\s\d])?(?:路|大?街|大道|巷|弄|胡同)|\S{0,3}(?:大学|学院|文化广场)|\S{0,8}(?:开发|示范|管理|名胜)区|大厦|大楼|中心|广场|花园|银行|酒店|宾馆|医院)/
/** What may follow a city's short name without a space. "杭州小王" is a person. */
const STREET = /^(?:\s|$|[^\s,，]*[路街道巷弄村镇号栋幢楼厦城园苑场院店])/
/** What may follow a district's short name. "长沙市芙蓉兴盛便利店" needn't be in 芙蓉区. */
const ROAD_OR_TOWN = /^(?:[\s,，]|$|[^\s,，\d]{2,5}(?:路|街|大道|巷|弄|胡同|镇|乡|村|社区))/

const endOf = (pattern: RegExp, text: string, start: number): number =>
  start + (pattern.exec(text.slice(start))?.[0].length ?? 0)

/** "中国" before a region belongs to it. */
function withCountry(text: string, region: RegionInText): RegionInText {
  // Not that of "孙中国 浙江省"
  const [, country = ''] = /(?:^|[^\p{L}])(中国[\s,，/-]*)$/u.exec(text.slice(0, region.start)) ?? []
  return { ...region, start: region.start - country.length }
}

/** Returns a function that finds the first region in a text. Parts that the text doesn't name are ''. */
export function regionReader(names: RegionLists): RegionReader {
  const byBeginning = new Map<string, Place[]>()
  for (const place of placesOf(names)) {
    const beginning = place.name.slice(0, 2)
    byBeginning.set(beginning, [...(byBeginning.get(beginning) ?? []), place])
  }

  /** The place inside `parent` that is named here. None if several have that name: 鼓楼区 is in four cities. */
  function placeAt(text: string, start: number, parent = ''): Found | undefined {
    const rest = text.slice(start)
    const found: Found[] = []
    for (const place of byBeginning.get(rest.slice(0, 2)) ?? []) {
      const isInside = place.code.startsWith(parent) && place.code.length > parent.length
      const name = isInside && readName(place, rest)
      if (name) found.push({ ...name, place, end: start + name.end })
    }
    // The longest name, then the official one, then the larger place.
    const rank = ({ end, isOfficial, place }: Found) => end * 100 + (isOfficial ? 10 : 0) - place.code.length
    const [best, next] = found.sort((one, other) => rank(other) - rank(one))
    return next && rank(next) === rank(best) ? undefined : best
  }

  /** Some lists repeat a name in place of a missing city or district: "重庆 重庆市", "东莞市 东莞市 长安镇". */
  function endOfRepeated(text: string, { place, end, isShort }: Found): number {
    const start = endOf(SEPARATORS, text, end)
    if (text.startsWith(place.name, start) && (!isShort || isMunicipality(place)))
      return start + place.name.length
    return isMunicipality(place) && text.startsWith(place.stem, start) ? start + place.stem.length : end
  }

  /** The next place, inside the one before. */
  function placeAfter(text: string, before: Found): Found | undefined {
    const { place, end } = before
    const repeated = endOfRepeated(text, before)
    const filler = isMunicipality(place) ? NO_CITY_IN_MUNICIPALITY : NO_CITY
    const noCity = endOf(filler, text, endOf(SEPARATORS, text, repeated))
    for (const start of [end, repeated, noCity]) {
      const next = placeAt(text, endOf(SEPARATORS, text, start), place.code)
      if (next) return next
    }
    // "青岛市南区"
    return text[end - 1] === '市' ? placeAt(text, end - 1, place.code) : undefined
  }

  /** Province, city and district, or those of them that are named here. */
  function placesFrom(text: string, start: number): Found[] {
    const found: Found[] = []
    for (let next = placeAt(text, start); next; next = placeAfter(text, next)) found.push(next)
    const [last, parent] = found.toReversed()
    if (!last?.isShort) return found
    const rest = text.slice(last.end)
    // "东营市 东营…" says nothing about 东营区.
    const isParent = last.place.stem === parent?.place.stem
    const isDistrict = last.place.code.length === 6
    if (isParent || OTHER_NAME.test(rest) || (isDistrict && !ROAD_OR_TOWN.test(rest))) found.pop()
    return found
  }

  function namesOf(code: string): Pick<RegionInText, 'province' | 'city' | 'area'> {
    const name = names.province_list[`${code.slice(0, 2)}0000`]
    const province = name.length === 2 ? `${name}市` : name
    const city = names.city_list[`${code.slice(0, 4)}00`] ?? (name.length === 2 ? province : '')
    return { province, city, area: names.area_list[code] ?? '' }
  }

  function regionAt(text: string, start: number): RegionInText | undefined {
    const found = placesFrom(text, start)
    const last = found.at(-1)
    if (!last) return undefined
    if (last.isShort && !STREET.test(text.slice(last.end))) return undefined
    const isAlone = found.length === 1
    const isVague = isAlone && last.isShort
    // Part of a longer word, such as "李朝阳".
    if (isVague && /\S$/.test(text.slice(0, start))) return undefined
    // A district alone is taken only if it is a county or city: every town may have an "老城区".
    const isDistrict = last.place.code.length === 6
    if (isAlone && isDistrict && !/^\S{2,}[市县旗]$/.test(text.slice(start, last.end))) return undefined
    const { code } = last.place
    const hasNoCity = names.city_list[`${code.slice(0, 4)}00`]?.includes('直辖')
    const end = hasNoCity ? endOfRepeated(text, last) : last.end
    // Many texts repeat the region at the beginning of the street, or complete it there.
    const again = isVague ? undefined : regionAt(text, endOf(SEPARATORS, text, end))
    if (again && !again.isAlone && again.code.startsWith(code)) return { ...again, start }
    return { start, end, code, ...namesOf(code), isAlone, isVague }
  }

  return (text) => {
    let vague = NO_REGION
    for (let start = 0; start < text.length; start++) {
      const region = regionAt(text, start)
      if (region && !region.isVague) return withCountry(text, region)
      if (region && vague === NO_REGION) vague = region
    }
    return vague
  }
}
