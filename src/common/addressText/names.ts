import { isHouse, isPlace, isUsualName, likenessOf, mayBePlace, SURNAMES } from './likeness'
import { PHONE } from './phones'

/** Name and street, as far as the text tells them apart. */
export interface NameAndStreet {
  name: string
  street: string
}

/** Words that stand beside names and addresses, and are neither. */
const NOISE =
  /^(?:收|[请代]?[寄发送](?:[到往给至你我]\S*)?|亲|\S*地址\S*|你好|您好|谢谢\S*|麻烦\S*|买家|客户|先生|女士|男|女|家|公司|学校|共\d+件\S*|[待已][付发收签]\S{1,2}|[A-Z]*[\d-]{9,})$/

/** Removes punctuation at both ends, but not the brackets of "李四[0678]". */
export function trimWord(word: string): string {
  const trimmed = word.replace(/^[^\p{L}\d]+|[^\p{L}\d*\])）】]+$/gu, '')
  return trimmed.replace(/^([^(（]*)[)）]+$/, '$1').replace(/^([^[【]*)[\]】]+$/, '$1')
}

/** A foreign name such as "Mary Ann" is one word. */
const WORD = /[a-z.'-]+(?: [a-z.'-]+)+(?![\p{L}\d])|[^\s,，:：/☎]+/giu

/** "望京国际 21栋" is one word. */
const BEFORE_HOUSE = /([^\s,，:：/☎]+) +(?=[A-Z]?\d+(?:[-#号栋幢座楼室层期]|单元)|[A-Z]座|负)/g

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

/** The lines with a street or a house, as they stand: "人民中路 昆百大新天地". */
export const placesIn = (text: string): string =>
  text
    .split(/[\n☎]/)
    .filter((line) => wordsOf(line).some(mayBePlace))
    .join(' ')

function withoutName(text: string, name: string): string {
  const start = text.lastIndexOf(name)
  return name ? `${text.slice(0, start)} ${text.slice(start + name.length).replace(/^收/, '')}` : text
}

/** The only usual name or, without one, the only word that is no house. '' if two words could be the name. */
function nameAmong(words: string[]): string {
  const usual = words.filter(isUsualName)
  const [name = '', ...others] = usual.length === 1 ? usual : words.filter((word) => !isHouse(word))
  // "江城" is a name if it stands alone.
  return others.length || (words.length > 1 && isPlace(name)) ? '' : name
}

/** "李四 139… 浙江省杭州市余杭区 文一西路969号" */
function splitBeforeRegion(before: string, after: string): NameAndStreet {
  const name = nameAmong(wordsOf(before))
  return { name, street: `${after.split(PHONE).join(' ')} ${placesIn(withoutName(before, name))}` }
}

/** "文一西路969号李四" */
const GLUED_NAME = new RegExp(
  `(\\d|[\\d一二三四五六七八九十](?:[号栋幢楼层室户座]{1,2}|单元)|[)）])(?![米车年班连商左]|单元)([${SURNAMES}]\\p{Script=Han}{1,2}[\\s,，(（]*)$`,
  'u',
)

/** "文一西路969号 李四 139…", "文一西路969号 139… 李四", "李四 139… 文一西路969号" */
function splitAtPhone(text: string): NameAndStreet {
  const [left, right = ''] = text.split(PHONE)
  const before = left.replace(GLUED_NAME, '$1 $2')
  const last = wordsOf(before).slice(-1)
  const next = wordsOf(right)
  const name = nameAmong([...last.filter((word) => !mayBePlace(word)), ...next])
  const street = next.includes(name) ? left : before
  return { name, street: withoutName(next.length ? `${street} ${right}` : street, name) }
}

const lettersOf = (text: string): string => text.replace(/[^\p{L}\d]/gu, '')

/** The words right before a phone number, and right behind it in its line, where names usually stand. */
function wordsAtPhone(text: string): string[] {
  const [left, right] = text.split(PHONE)
  return right === undefined ? [] : [...wordsOf(left).slice(-1), ...wordsOf(right.split('\n')[0]).slice(0, 1)]
}

/** Whether each word of the text is in the name or the street, and no other word could rather be the name. */
function isSure(before: string, after: string, { name, street }: NameAndStreet): boolean {
  // A word may span both: "文一西路969号李四".
  const read = lettersOf(name + street + name)
  const isComplete = wordsOf(`${before}\n${after}`).every((word) => read.includes(lettersOf(word)))
  const isRival = (word: string) => !mayBePlace(word) && likenessOf(word) >= likenessOf(name)
  // "老板，浙江省杭州市余杭区文一西路969号，李四，139…"
  const isOtherAtPhone = [before, after].flatMap(wordsAtPhone).some((word) => word !== name && !isPlace(word))
  return isComplete && !isOtherAtPhone && (isUsualName(name) || !wordsOf(street).some(isRival))
}

/** "李四 0678，139…" */
const NAME_AND_EXTENSION = /^\s*(\S+) (\d{4})(?=[\s,，]*☎)/

/**
 * Finds the name in the texts before and after the region. It stands before the region or next to the phone number. An
 * unsure name is ''.
 */
export function findName(before: string, after: string): NameAndStreet {
  const lead = before.replace(NAME_AND_EXTENSION, '$1[$2]')
  const found = wordsOf(lead).length ? splitBeforeRegion(lead, after) : splitAtPhone(after)
  return isSure(before, after, found) ? found : { ...found, name: '' }
}
