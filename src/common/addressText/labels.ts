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
  const isOnlyName = (name: string) =>
    !words.some((word) => word !== name && (isUsualName(name) ? isUsualName(word) : mayBePerson(word)))
  return text.replace(
    /(^|[(（\s,，:：⟧])((?!代收)[^()（）\s,，:：⟦⟧]+?) *(代?)收(?=[)）,，\s]*(?:⟦\w+⟧)?[\s+(]*\d)/g,
    (found, start: string, word: string, isDeputy: string) => {
      const isInBrackets = /[(（]/.test(start)
      const isName = isInBrackets ? !isDeputy && !isPlace(word) : isUsualName(word)
      return isName && isOnlyName(word) && !/[丰秋]$/.test(word) ? `${start}⟦name⟧${word}\n` : found
    },
  )
}

/** Who wrote the message, and other lines that end in a colon: "陈老板：" */
const withoutHeadings = (text: string): string => text.replace(/^[^\d\n:：⟦⟧]{1,20}[:：] *$/gm, '')

const STREET = /(?:[路街巷弄村园苑庭厦]|\d[号栋幢楼层室座期组])$/
/** "赠品：袜子", but not "李四：139…" or "文一西路969号：3栋" */
const markUnknown = (text: string): string =>
  text.replace(/(^|[\s,，])([^\s,，:：()（）⟦⟧]{1,12}) *[:：]/g, (found, start: string, label: string) =>
    isUsualName(label) || STREET.test(label) ? found : `${start}⟦other⟧`,
  )

/** A line: that of the label or, if it is empty, the next. */
const LINE = /^\s*.*/
/** Addresses may have several lines. A line such as "赠品：袜子" isn't one of them. */
const LINES = /^\s*.*(?:\n(?![^\s\d:：]+ *[:：]).*)*/
/** "138…/139…" are both the same person's, but "138…，139… 李四" needn't be. */
const NUMBERS = /^[^\p{L}\n,，]*\d[^\p{L}\n,，]*(?:转 *\d+)?(?:[,，][\d -]+$)?|^.*/mu
const VALUES: Record<Label, RegExp> = {
  // A number may stand before the receiver.
  ignored: /^ *[\w-]+(?=[ ,，)）])|^[^()（）【】[\]\n]*(?=[)）】\]])|^.*/,
  spare: NUMBERS,
  other: NUMBERS,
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
  return parts.filter(
    ({ label, text }) => label !== 'ignored' && label !== 'spare' && /[\p{L}\d]/u.test(text),
  )
}

const countNumbers = (parts: Part[]): number =>
  new Set(parts.flatMap(({ text }) => numbersIn(text).slice(0, 1))).size

/**
 * Splits a text into its labelled values and what stands between them. What belongs to a buyer or has an unknown label
 * counts only if the text has no other number: "买家：李四 139…".
 */
export function splitByLabel(text: string): Part[] {
  const labelled = withoutHeadings(withoutTalk(markLabels(withoutSender(withoutTable(text)))))
  const marked = markNameBeforeVerb(labelled)
  const own = partsOf(markUnknown(marked)).filter(({ label }) => label !== 'other')
  const all = partsOf(marked).map((part): Part => (part.label === 'other' ? { ...part, label: '' } : part))
  return countNumbers(own) || (own.length && countNumbers(all) !== 1) ? own : all
}
