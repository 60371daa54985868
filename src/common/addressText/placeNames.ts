/** Names by official six-digit code: 330000 is 浙江省, 330100 杭州市, 330110 余杭区. */
type Names = Record<string, string>
export type RegionLists = Record<'province_list' | 'city_list' | 'area_list', Names>

export interface Place {
  /** Two digits for a province, four for a city, six for a district. It begins with the code of the parent. */
  code: string
  name: string
  /** The name without its ending: "杭州" for 杭州市, "石柱" for 石柱土家族自治县. */
  stem: string
}

export interface NameInText {
  end: number
  isOfficial: boolean
  /** Only the stem. */
  isShort: boolean
}

const PEOPLES =
  /(?:(?:蒙古|哈萨克|柯尔克孜|锡伯|塔吉克|维吾尔)族?|(?:回|藏|苗|彝|壮|布依|朝鲜|满|侗|瑶|白|土家|哈尼|傣|黎|傈僳|佤|畲|拉祜|水|东乡|纳西|景颇|土|达斡尔|仫佬|羌|布朗|撒拉|毛南|仡佬|普米|怒|保安|裕固|独龙|各)族)+(?=自治.$)/
const OFFICIAL_ENDING =
  /(?:特别行政区|自治[区州县旗]|地区|[林新特]区|区?街道办事处|管委会|群岛|[省市区县旗盟州镇乡])$/
/** By length of the code. Texts may call a place by its former rank: "富阳市" is 富阳区 today, "广西省" 广西壮族自治区. */
const ENDINGS: Record<number, RegExp> = {
  2: /^(?:省|(?:[壮回藏]族|维吾尔族?)?自治区|特别行政区)/,
  4: /^(?:市|地区|盟|自治州|州)/,
  6: /^(?:自治[县旗]|[林新特]区|区?街道(?:办事处)?|[市区县旗]|[镇乡](?!村|.?[路街]))/,
}

function stemOf(name: string): string {
  const stem = name.replace(PEOPLES, '').replace(OFFICIAL_ENDING, '')
  // "内蒙古", "东乡", "东区", but not "沙" for 沙县
  return stem.length > 1 ? stem : name.replace(/族?自治区?.$|街道办事处$/, '')
}

/** 北京, 天津, 上海 and 重庆 are both province and city. */
export const isMunicipality = ({ code }: Place): boolean => /^(?:11|12|31|50)$/.test(code)

export function placesOf({ province_list, city_list, area_list }: RegionLists): Place[] {
  const places = (names: Names, digits: number): Place[] =>
    Object.entries(names).map(([code, name]) => ({ code: code.slice(0, digits), name, stem: stemOf(name) }))
  const provinces = places(province_list, 2).map((place) =>
    isMunicipality(place) ? { ...place, name: `${place.stem}市` } : place,
  )
  const cities = places(city_list, 4).filter(
    ({ code, name }) => !/^(?:11|12|31|50)/.test(code) && !name.includes('直辖'),
  )
  return [...provinces, { code: '15', name: '内蒙自治区', stem: '内蒙' }, ...cities, ...places(area_list, 6)]
}

/** Reads the place's name at the beginning of a text, also a short or former one. */
export function readName({ code, name, stem }: Place, text: string): NameInText | undefined {
  if (!text.startsWith(stem)) return undefined
  const isOfficial = text.startsWith(name)
  const rest = text.slice(stem.length)
  // "沙县县医院"
  const [ending = ''] = (!stem.endsWith(rest.slice(0, 1)) && ENDINGS[code.length].exec(rest)) || []
  // "官渡街道" is a part of 官渡区, and other places have a "沙河镇" than 沙河市.
  if (/街道|[镇乡]/.test(ending) && !/街道|[镇乡]/.test(name)) return undefined
  const end = isOfficial ? name.length : stem.length + ending.length
  // "南京市场街"
  if (text.startsWith('市场', end - 1)) return undefined
  return { end, isOfficial, isShort: !isOfficial && !ending }
}
