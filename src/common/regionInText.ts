/** Names by official six-digit code: 330000 is 浙江省, 330100 杭州市, 330110 余杭区. */
type Names = Record<string, string>
export type RegionNames = Record<'province_list' | 'city_list' | 'area_list', Names>

export interface RegionInText {
  /** The region's position in the text. */
  start: number
  end: number
  province: string
  city: string
  /** The district. */
  area: string
  /** A single word such as "黄山", which may also be a person's name. */
  isWord: boolean
}

export const NO_REGION: RegionInText = { start: 0, end: 0, province: '', city: '', area: '', isWord: false }

const ENDING = /(?:特别行政区|自治[区州县旗]|地区|林区|新区|街道办事处|[省市区县旗盟州镇])$/
/** If this follows a region's name, it is the name of a street or building: "北京西路", "中山一路", "朝阳门", "浙江大学". */
const STREET =
  /^(?:(?:[东南西北中][一二三四五六]|\S)?(?:路|街|大道|巷|弄|胡同)|[道门站村镇乡]|大学|学院|大厦|大楼|中心|广场|花园|银行|酒店|宾馆|医院)/
/** What may stand between the names: "北京市 市辖区 朝阳区", "重庆市 县 城口县", "湖北省-省直辖县-仙桃市". */
const BETWEEN = /^(?:[ /-]|市?辖区|县(?= ?\S+县)|省?(?:自治区)?直辖(?:县级行政(?:区划|单位)|县)?)+/
/** The orders in which texts name province (0), city (1) and district (2). */
const CHAINS = [[0, 1, 2], [0, 2], [1, 2], [2]]

interface Found {
  code: string
  end: number
  /** Named without its ending: "杭州" for "杭州市". */
  isShort: boolean
}

/** If the text begins with this name, with or without its ending: the number of characters, else 0. */
function lengthOf(name: string, text: string): number {
  if (text.startsWith(name)) return name.length
  let length = name.replace(ENDING, '').length
  // "新疆" stands for "新疆维吾尔自治区".
  if (/自治.$/.test(name)) while (!text.startsWith(name.slice(0, length))) length--
  if (length < 2 || !text.startsWith(name.slice(0, length))) return 0
  const [ending = ''] = /^(?:自治|地)?[省市区县旗盟州]/.exec(text.slice(length)) ?? []
  // "朝阳区" is not 朝阳市, but "青岛市北区" is 市北区 in 青岛市.
  return !ending || ending.slice(-1) === name.slice(-1) ? length + ending.length : 0
}

/** The longest name at this position. None if several places have that name: 鼓楼区 is in four cities. */
function findName(names: Names, text: string, start: number, parent: string): Found | undefined {
  const rest = text.slice(start)
  const found = Object.entries(names)
    .filter(([code]) => code.startsWith(parent))
    .map(([code, name]) => ({ code, name, length: lengthOf(name, rest) }))
  const longest = Math.max(1, ...found.map(({ length }) => length))
  const [one, namesake] = found.filter(({ length }) => length === longest)
  if (!one || namesake) return undefined
  return { code: one.code, end: start + longest, isShort: rest[longest - 1] !== one.name.slice(-1) }
}

function readChain(lists: Names[], chain: number[], text: string, start: number): Found[] {
  const found: Found[] = []
  for (const level of chain) {
    const { code, end } = found.at(-1) ?? { code: '', end: start }
    if (end === start && level !== chain[0]) break
    const gap = found.length ? (BETWEEN.exec(text.slice(end))?.[0].length ?? 0) : 0
    const next =
      findName(lists[level], text, end + gap, code) ??
      // "青岛市南区"
      (text[end - 1] === '市' ? findName(lists[level], text, end - 1, code) : undefined)
    if (next) found.push({ ...next, code: next.code.slice(0, 2 * (level + 1)) })
  }
  const last = found.at(-1)
  if (last?.isShort && STREET.test(text.slice(last.end))) found.pop()
  return found
}

/** The names that the text may contain. A municipality such as 北京 is both province and city, and gets its 市 here. */
const namesIn = (text: string, names: Names): Names =>
  Object.fromEntries(
    Object.entries(names)
      .filter(([, name]) => name.length > 1 && text.includes(name.slice(0, 2)))
      .map(([code, name]) => [code, /^..$/.test(name) && code.endsWith('0000') ? `${name}市` : name]),
  )

/** Finds the region in a text. Parts that the text doesn't name, or that several places are called, are ''. */
export function regionIn(text: string, { province_list, city_list, area_list }: RegionNames): RegionInText {
  const lists = [province_list, city_list, area_list].map((names) => namesIn(text, names))
  let best = NO_REGION
  for (let start = 0; start < text.length; start++) {
    for (const chain of CHAINS) {
      const found = readChain(lists, chain, text, start)
      const { code, end, isShort } = found.at(-1) ?? { code: '', end: start, isShort: false }
      if (end - start <= best.end - best.start) continue
      const isLoneShort = isShort && found.length === 1
      // Part of a longer word, such as "李朝阳".
      if (isLoneShort && /\S$/.test(text.slice(0, start))) continue
      // A district alone is taken only if it is a county or city: every town may have an "老城区".
      if (chain[0] === 2 && !/^\S{2,}[市县旗]$/.test(text.slice(start, end))) continue
      const province = lists[0][`${code.slice(0, 2)}0000`] ?? province_list[`${code.slice(0, 2)}0000`]
      const city = city_list[`${code.slice(0, 4)}00`] ?? (province.endsWith('市') ? province : '')
      const isWord = isLoneShort && !/^\S/.test(text.slice(end))
      best = { start, end, province, city, area: area_list[code] ?? '', isWord }
    }
  }
  return best
}
