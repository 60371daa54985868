import { markLabels, type Label } from './labelMarks'
import { isPlace, isUsualName, mayBePerson } from './likeness'
import { numbersIn } from './phones'
import { withoutSender } from './sender'
import { withoutTable } from './tables'
import { withoutTalk } from './talk'

export interface Part {
  /** What the text calls this part; '' if nothing. Remarks, order numbers and the like are left out. */
  label: Label | ''
  text: string
}

/**
 * "(李四 收) 139…" and "李四代收 139…", but not "(门卫收)", "张丰收" or the note "(王五代收)". An unusual name only in
 * brackets.
 */
function markNameBeforeVerb(text: string): string {
  const words = text.split(/(?:代?收)?(?:[\s,，:：()（）⟦⟧]|\d{7,})+/)
  const [usual, possible] = [words.filter(isUsualName), words.filter(mayBePerson)]
  const isOnlyName = (name: string) => (isUsualName(name) ? usual : possible).every((word) => word === name)
  return text.replace(
    /(^|[(（\s,，:：⟧])((?!代收)[^()（）\s,，:：⟦⟧]+?) *(代?)收(?=[)）,，\s]*(?:⟦\w+⟧)?[\s+(]*\d)/g,
    (found, start: string, word: string, isDeputy: string) => {
      const isInBrackets = /[(（]/.test(start)
      const isName = isInBrackets ? !isDeputy && !isPlace(word) : isUsualName(word)
      return isName && isOnlyName(word) && !/[丰秋]$/.test(word) ? `${start}⟦name⟧${word}\n` : found
    },
  )
}

/** A first line that only tells who wrote: "陈老板：", "tb123456:", "店铺：小美服饰", but not "东湖花园3栋：". */
const WRITER = /^\s*((?:店铺(?:名称?)? *[:：].*|(?:[a-z]{2}\w+|[^\d\n:：⟦⟧]{1,20})[:：] *)\n)/i

/** The writer may stand above each message. Other lines that end in a colon can be a part of the address. */
function withoutWriter(text: string): string {
  const [, writer = ''] = WRITER.exec(text) ?? []
  return text.split(writer).join('')
}

/** A line: that of the label or, if it is empty, the next. */
const LINE = /^\s*.*/
/** Addresses may have several lines. One with a phone number is a person's. */
const LINES = /^\s*.*(?:\n(?!.*\d{7}).*)*/
const MOBILE = '(?:\\+?86[ -]?)?1[3-9]\\d[ -]?\\d{4}[ -]?\\d{4}(?!\\d)(?: ?转 ?\\d+)?'
const NOT_RECEIVER = new RegExp(
  [
    // "客服电话：138…/139… 李四"
    `^(?:[ /、]*${MOBILE})+`,
    // "订单编号：240102-1234 李四"
    '^ *[\\w-]+(?=[ ,，)）])',
    // "（备注：放门口）李四"
    '^[^()（）【】[\\]\\n]*(?=[)）】\\]])',
    '^.*',
  ].join('|'),
)
const VALUES: Record<Label, RegExp> = {
  ignored: NOT_RECEIVER,
  other: NOT_RECEIVER,
  receiverPhone: LINE,
  phone: LINE,
  name: LINE,
  region: LINES,
  address: LINES,
}

function valueAndRest(label: Label, text: string): Part[] {
  const [value] = VALUES[label].exec(text) ?? ['']
  return [
    { label, text: value.trim() },
    { label: '', text: text.slice(value.length) },
  ]
}

function partsOf(marked: string): Part[] {
  const [first, ...pieces] = marked.split(/⟦(\w+)⟧/)
  const parts: Part[] = [{ label: '', text: first }]
  for (let index = 0; index < pieces.length; index += 2)
    parts.push(...valueAndRest(pieces[index] as Label, pieces[index + 1]))
  return parts.filter(({ label, text }) => label !== 'ignored' && /[\p{L}\d]/u.test(text))
}

const countNumbers = (parts: Part[]): number =>
  new Set(parts.flatMap(({ text }) => numbersIn(text).slice(0, 1))).size

/** The labelled values, and what stands between them. A buyer's count only if the text has no other number. */
export function splitByLabel(text: string): Part[] {
  const labelled = withoutWriter(withoutTalk(markLabels(withoutSender(withoutTable(text)))))
  const parts = partsOf(markNameBeforeVerb(labelled))
  const own = parts.filter(({ label }) => label !== 'other')
  const all = parts.map((part): Part => (part.label === 'other' ? { ...part, label: '' } : part))
  return countNumbers(own) || (own.length && countNumbers(all) !== 1) ? own : all
}
