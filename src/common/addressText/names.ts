import { isHouse, isPlace, isUsualName, likenessOf, mayBePlace, SURNAMES } from './likeness'
import { PHONE, withoutPhones } from './phones'

/** Name and street, as far as the text tells them apart. */
export interface NameAndStreet {
  name: string
  street: string
}

/** Words that stand beside names and addresses, and are neither. */
const NOISE =
  /^(?:收|[请代]?[寄发送](?:[到往给至你我]\S*)?|亲|\S*地址\S*|你好|您好|谢谢\S*|麻烦\S*|买家|客户|先生|女士|男|女|家|公司|学校|(?:一?共)?[\d一两二三]+件\S*|拼多多|淘宝|抖音|京东|[待已][付发收签]\S{1,2}|[A-Z]*[\d-]{9,}|\S*[吗吧哦呢呀啦了的])$/

/** Removes punctuation at both ends, but not the brackets of "李四[0678]". */
export function trimWord(word: string): string {
  const trimmed = word
    .replace(/^[^\p{L}\d]+|[(（]\s*[)）]|[^\p{L}\d*\])）】]+$/gu, '')
    // "（李四（0678））"
    .replace(/([\])）】])[\])）】]+$/, '$1')
  return trimmed.replace(/^([^(（]*)[)）]+$/, '$1').replace(/^([^[【]*)[\]】]+$/, '$1')
}

/** A foreign name such as "Mary Ann" is one word. */
const WORD =
  /[^\s,，、:：/☎]*[a-z.'-]+(?: [a-z.'-]+)+(?:[[(（【]\d+[\])）】])?(?![\p{L}\d])|[^\s,，、:：/☎]+/giu

/** "望京国际 21栋" is one word. */
const BEFORE_HOUSE = /([^\s,，:：/☎]+) +(?=[A-Z]?\d+(?:[-#号栋幢座楼室层期]|单元)|[A-Z]座|负)/g

const REMARK = /[ ,，]+([(（【[]([^()（）【】[\]☎\n]+)[)）\]】])/g

/** "969号 （老人在家）" and "李四 [0678]" are one word, but not "969号 (李四)". */
const joinRemarks = (text: string): string =>
  text.replace(REMARK, (found, remark: string, word: string) =>
    isUsualName(word.replace(/ *收?$/, '')) ? found : remark,
  )

/** "李四收" is 李四, but 张丰收 a name. */
const withoutVerb = (text: string): string =>
  /^\p{L}[丰秋]收$/u.test(text) ? text : text.replace(/([^代])收$/, '$1')

/** The different words that could be a name. "3栋(李四 139…" has two words. */
function wordsOf(text: string): string[] {
  const words =
    text
      .replace(/[(（](?:\s*收\s*[)）]|(?=[^()（）]*$))/g, ' ')
      .replace(BEFORE_HOUSE, (found, word: string) => (isUsualName(word) ? found : word))
      .match(WORD) ?? []
  const trimmed = words.map((word) => withoutVerb(trimWord(word)))
  return [...new Set(trimmed)].filter((word) => word && !NOISE.test(word))
}

/** The lines that may belong to an address, as they stand: "人民中路 昆百大新天地", but not "周婷 138…". */
export function placesIn(text: string): string {
  const isPlaceLine = (line: string) =>
    wordsOf(line).some((word) => !line.includes(PHONE) || mayBePlace(word))
  return withoutPhones(text.split('\n').filter(isPlaceLine).join(' '))
}

function withoutName(text: string, name: string): string {
  const start = text.lastIndexOf(name)
  return name ? `${text.slice(0, start)} ${text.slice(start + name.length).replace(/^收/, '')}` : text
}

/** The only usual name or, without one, the only word that is no house. '' if two words could be the name. */
function nameAmong(words: string[]): string {
  const usual = words.filter(isUsualName)
  const [name = '', ...others] = usual.length === 1 ? usual : words.filter((word) => !isHouse(word))
  return others.length ? '' : name
}

/** "李四 139… 浙江省杭州市余杭区 文一西路969号" */
function splitBeforeRegion(before: string, after: string): NameAndStreet {
  const name = nameAmong(wordsOf(before))
  const rest = withoutPhones(withoutName(before, name))
  return { name, street: `${withoutPhones(after)} ${placesIn(rest)}` }
}

/** What a name may follow without a space: "3栋李四", "驿站李四", but not "3年" or "8号楼". */
const END_OF_ADDRESS =
  '[\\d一二三四五六七八九十](?:[号栋幢楼层室户座房舍组队]{1,2}|单元)|\\d|[东西南北中]户|公司|驿站|超市|[中小]学|柜|村委会|对面|[)）]'
const FULL_NAME = `[${SURNAMES}]\\p{Script=Han}{1,2}(?:先生|女士|小姐|老师)?收?(?:[[(（【]\\d+[\\])）】])?`
/** "文一西路969号李四" */
const GLUED_NAME = new RegExp(`(${END_OF_ADDRESS})(?![米车年班连商左]|单元)(${FULL_NAME}[\\s,，(（]*)$`, 'u')

const splitGluedName = (found: string, house: string, name: string): string =>
  mayBePlace(trimWord(name)) ? found : `${house} ${name}`

/** The last word stands apart from the others. */
const LAST_FIELD = /(?:^|[\n\t,，、])[^\S\n\t]*\S+\s*$/

/** "文一西路969号 李四 139…", "文一西路969号 139… 李四", "李四 139… 文一西路969号" */
function splitAtPhone(text: string): NameAndStreet {
  const [left, ...others] = text.split(PHONE)
  const right = others.join(' ')
  const before = others.length ? left.replace(GLUED_NAME, splitGluedName) : left
  const last = wordsOf(before).slice(-1)
  const next = wordsOf(right)
  const found = nameAmong([...last.filter((word) => !mayBePlace(word)), ...next])
  // "139… 文一西路969号，糖糖", but not "139… 文一西路969号 港汇"
  const isBuilding = !others.length && !isUsualName(found) && !LAST_FIELD.test(text)
  const name = isBuilding ? '' : found
  const street = next.includes(name) ? left : before
  return { name, street: withoutName(next.length ? `${street} ${right}` : street, name) }
}

/** The words right before and behind a phone number, where names usually stand. */
function wordsAtPhone(text: string): string[] {
  const [left, right] = text.split(PHONE)
  return right === undefined ? [] : [...wordsOf(left).slice(-1), ...wordsOf(right.split('\n')[0]).slice(0, 1)]
}

/** Whether no other word could rather be the name. */
function isSure(before: string, after: string, { name, street }: NameAndStreet): boolean {
  const atPhone = [before, after].flatMap(wordsAtPhone)
  // "老板，浙江省杭州市余杭区文一西路969号，李四，139…"
  if (atPhone.some((word) => word !== name && !mayBePlace(word))) return false
  const streetWords = wordsOf(street)
  // "江城" is a name if it stands alone.
  if (isPlace(name) && streetWords.length) return false
  // "果子 139… 浙江省杭州市余杭区 万达茂"
  const isBeforeAddress = before.includes(PHONE)
  // "文一西路969号 万达茂 李四 139…", but not "李四 王五 139…"
  const isBehindStreet = isUsualName(name) && streetWords.some(mayBePlace)
  const standsOut = atPhone.includes(name) && (isBeforeAddress || isBehindStreet)
  const likeness = likenessOf(name) + (standsOut ? 1 : 0)
  return !streetWords.some((word) => !mayBePlace(word) && likenessOf(word) >= likeness)
}

/** "李四 0678，139…" */
const NAME_AND_EXTENSION = /^\s*(\S+) (\d{4})(?=[\s,，]*☎)/

/**
 * Finds the name in the texts before and after the region. It stands before the region or next to the phone number. An
 * unsure name is ''.
 */
export function findName(textBefore: string, textAfter: string): NameAndStreet {
  const [before, after] = [textBefore, textAfter].map(joinRemarks)
  const lead = before.replace(NAME_AND_EXTENSION, '$1[$2]')
  const atPhone = splitAtPhone(after)
  const found = wordsOf(lead).every(isPlace)
    ? { ...atPhone, street: `${atPhone.street} ${placesIn(lead)}` }
    : splitBeforeRegion(lead, after)
  if (isSure(before, after, found)) return found
  return { name: '', street: `${found.street} ${found.name}` }
}
