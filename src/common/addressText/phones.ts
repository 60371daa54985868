import type { Part } from './labels'

export interface Phone {
  /** '' if some of its digits are hidden: "139****1111". */
  mobile: string
  /** The extension of a virtual phone number, such as "0678". Without it, calls don't reach the receiver. */
  extension: string
}

/** Stands in the text where a phone number was. */
export const PHONE = '☎'
/** Stands where "86" can be either the number of a house or the country's code. */
export const HOUSE_OR_COUNTRY = '⁇'

const NUMBERS = [
  '1[3-9]\\d[ .-]{0,3}\\d{4}[ .-]{0,3}\\d{4}',
  '\\(?0\\d{2,3}\\)?[ -]?\\d{7,8}',
  '1\\d\\d\\*{4}\\d{4}',
]
/** What tells an extension from a house: not "-2栋" or "-3-501". */
const NO_HOUSE = '(?!-?\\d|#\\d|[幢栋号楼室弄座层]|单元)'
const EXTENSIONS = [
  '[\\s,，]*(?:转接?|ext\\.?) ?[:：]? ?\\d{2,6}',
  ` ?[-#]\\d{2,5}${NO_HOUSE}`,
  ' ?[[(（【](?:请?转)?\\d{2,6}[\\])）】]',
  `[,，] ?\\d{4}${NO_HOUSE}`,
  ' {1,2}\\d{4}(?=$|[\\s,，])',
]
const NUMBER = new RegExp(
  `((?=\\+)|^|\\D)((?:\\(?(?:\\+|00) ?86\\)?|\\(86\\)|86)[ -]*)?(${NUMBERS.join('|')})(?!\\d)` +
    `(?:(${EXTENSIONS.join('|')}))?`,
  'gi',
)

/** What an "86" before a phone number leaves in the text. "文一西路86 139…" ends in the number of a house. */
function houseIn(code: string, before: string): string {
  const isField = /(?:^|[\n\t,，、:：/-]) *$/.test(before)
  if (!code.startsWith('86') || isField) return ''
  const isWord = before.endsWith(' ')
  const isApart = code.endsWith(' ')
  if (isWord && !isApart) return ''
  return !isWord && isApart ? '86' : HOUSE_OR_COUNTRY
}

/** Puts ☎ in place of the phone numbers, and adds them to `phones`. */
function markPhones(text: string, phones: Phone[]): string {
  const marked = text.replace(
    NUMBER,
    (_, before: string, code = '', number: string, extension = '', offset: number) => {
      const digits = number.startsWith('1') ? number.replace(/[ .-]/g, '') : number.replace(/[ ()]/g, '')
      phones.push({ mobile: digits.includes('*') ? '' : digits, extension: /\d+/.exec(extension)?.[0] ?? '' })
      return `${before}${houseIn(code, text.slice(0, offset) + before)} ${PHONE} `
    },
  )
  // Numbers beside one another become one mark.
  return marked.replace(/☎[^\p{L}\d☎]*(?=☎)/gu, '')
}

/** Takes the phone numbers out of all parts. What follows a labelled number in its line has no label. */
export function takePhones(parts: Part[]): { parts: Part[]; phones: Phone[] } {
  const phones: Phone[] = []
  const others = parts.flatMap(({ label, text }): Part[] => {
    const count = phones.length
    const marked = markPhones(text, phones)
    if (label !== 'phone') return [{ label, text: marked }]
    // A labelled number is taken as it stands: "+852 9123 4567".
    const isForeign = phones.length === count && /(?:\d\D?){5}/.test(text)
    if (isForeign) phones.push({ mobile: text, extension: '' })
    const [, ...rest] = marked.split(PHONE)
    return [
      { label, text: PHONE },
      { label: '', text: rest.join(' ') },
    ]
  })
  return { parts: others.filter(({ text }) => /[\p{L}\d☎]/u.test(text)), phones }
}
