import type { Part } from './labels'

export interface Phone {
  /** '' if some of its digits are hidden or missing: "139****1111". */
  mobile: string
  /** The extension of a virtual phone number, such as "0678". Without it, calls don't reach the receiver. */
  extension: string
  /** How the text calls the number. */
  label: 'receiverPhone' | 'phone' | ''
}

/** Stands in the text where a phone number was. */
export const PHONE = '☎'
/** Stands where "86" can be either the number of a house or the country's code. */
export const HOUSE_OR_COUNTRY = '⁇'

export const withoutPhones = (text: string): string => text.split(PHONE).join(' ')

const NUMBERS = [
  '1[3-9]\\d[ .-]{0,3}\\d{4}[ .-]{0,3}\\d{4}',
  '\\(?0\\d{2,3}\\)?[ -]?\\d{7,8}',
  '1\\d\\d\\*{4}\\d{4}',
  // A digit too few, or too many
  '1[3-9]\\d[ .-]{0,3}\\d{4}[ .-]{0,3}\\d{3}(?:\\d\\d)?',
]
/** What tells an extension from a house: not "-2栋" or "-3-501". */
const NO_HOUSE = '(?!-?\\d|#\\d|[幢栋号楼室弄座层]|单元)'
const EXTENSIONS = [
  '[\\s,，]*(?:转接?|ext\\.?) *[:：]? *\\d{2,6}',
  ` ?[-#_*]\\d{2,5}${NO_HOUSE}`,
  ' ?[[(（【](?:请?转)?\\d{2,6}[\\])）】]',
  `[,，] ?\\d{4}${NO_HOUSE}`,
  ' {1,2}\\d{4}(?=$|[\\s,，/(（])',
]
const NUMBER = new RegExp(
  `((?=\\+)|^|\\D)((?:\\(?(?:\\+|00) ?86\\)?|\\(86\\)|86)[ -]*)?(${NUMBERS.join('|')})(?!\\d)` +
    `(?:(${EXTENSIONS.join('|')}))?`,
  'gi',
)

/** The phone numbers in a text, without their extensions. */
export const numbersIn = (text: string): string[] =>
  [...text.matchAll(NUMBER)].map(([, , , number]) => number.replace(/[^\d*]/g, ''))

/** What an "86" before a phone number leaves in the text. "文一西路86 139…" ends in the number of a house. */
function houseIn(code: string, before: string): string {
  const isField = /(?:^|[\n\t,，、:：/-]) *$/.test(before)
  if (!/^86 *$/.test(code) || isField) return ''
  const isWord = before.endsWith(' ')
  const isApart = code.endsWith(' ')
  if (isWord && !isApart) return ''
  return !isWord && isApart ? '86' : HOUSE_OR_COUNTRY
}

/** Puts ☎ in place of the phone numbers, and adds them to `phones`. */
function markPhones(text: string, phones: Phone[], label: Phone['label']): string {
  const count = phones.length
  const marked = text.replace(
    NUMBER,
    (_, before: string, code = '', number: string, extension = '', offset: number) => {
      const digits = number.startsWith('1') ? number.replace(/[ .-]/g, '') : number.replace(/[ ()]/g, '')
      phones.push({
        mobile: /^1(?!\d{10}$)/.test(digits) ? '' : digits,
        extension: /\d+/.exec(extension)?.[0] ?? '',
        // "电话：139…/138…"
        label: phones.length === count ? label : '',
      })
      return `${before}${houseIn(code, text.slice(0, offset) + before)} ${PHONE} `
    },
  )
  // Numbers beside one another are one person's, and become one mark.
  return marked.replace(/☎[^\p{L}\d☎\n]*(?=☎)/gu, '')
}

const isPhone = (label: Part['label']): label is 'receiverPhone' | 'phone' =>
  label === 'receiverPhone' || label === 'phone'

/** Takes the phone numbers out of all parts. What follows a labelled number in its line has no label. */
export function takePhones(parts: Part[]): { parts: Part[]; phones: Phone[] } {
  const phones: Phone[] = []
  const others = parts.flatMap(({ label, text }, index): Part[] => {
    const count = phones.length
    // "收货人：李四 手机：139…"
    const isBesideName = label === 'phone' && parts[index - 1]?.label === 'name'
    const phoneLabel = isBesideName ? 'receiverPhone' : isPhone(label) ? label : ''
    const marked = markPhones(text, phones, phoneLabel)
    if (!isPhone(label)) return [{ label, text: marked }]
    // A labelled number is taken as it stands, such as "+852 9123 4567", unless it lacks a digit: "1390000111".
    const isOther = phones.length === count && /(?:\d\D?){5}/.test(text)
    const isWrong = /^\D*(?:86\D*)?1[3-9]/.test(text)
    if (isOther) phones.push({ mobile: isWrong ? '' : text, extension: '', label: phoneLabel })
    const [, ...rest] = marked.split(PHONE)
    return [
      { label: 'phone', text: PHONE },
      { label: '', text: rest.join(PHONE) },
    ]
  })
  return { parts: others.filter(({ text }) => /[\p{L}\d☎]/u.test(text)), phones }
}

/** The receiver's number, rather a mobile one. Of two others with labels, either could be the receiver's. */
export function choosePhone(phones: Phone[]): Phone | undefined {
  // Another number in the text may be a stranger's.
  if (phones.some(({ mobile, label }) => label === 'receiverPhone' && !mobile)) return undefined
  const mobiles = phones.filter(({ mobile }) => mobile.startsWith('1'))
  const candidates = mobiles.length ? mobiles : phones
  const labelled = new Set(candidates.flatMap(({ mobile, label }) => (label ? mobile : [])))
  return (
    candidates.find(({ label }) => label === 'receiverPhone') ??
    (labelled.size > 1 ? undefined : candidates[0])
  )
}
