import { numbersIn } from './phones'

const SENDER =
  /(?:^|[\s,，【[])(?:(?:寄件|发件)(?:人|方|信息|地址)?(?!.?[电手])|发货[人方](?!.?[电手])|[寄发] ?[:：](?=[^]*收[货件]?[人方]? ?[:：])|[寄发](?![到往给至])(?=.*\d{7}.*\n\s*收.*\d{7}))/
const RECEIVER = '收[货件]?(?:[人方]|信息|地址)(?!\\s*$)|收[货件]? ?[:：]'
const IN_LINE = new RegExp(RECEIVER)
const BELOW = /\n[ 【[]*收(?=[^]{6})/

/** Where the sender ends who begins a text: before a labelled receiver or, if the text has none, with the line or word. */
function endOfSender(text: string, before: string): number {
  const [line] = /^\s*.*/.exec(text) ?? ['']
  const receiver = IN_LINE.test(line) ? line.search(IN_LINE) : text.search(BELOW)
  if (receiver >= 0) return receiver
  if (IN_LINE.test(before) || numbersIn(before).length) return text.length
  const [word] = /^[^:：]*[:：]? *[^\s,，]*/.exec(text) ?? ['']
  // "寄件人：小美 138…", but not "寄件人：小美 李四 139…"
  const hasNumber = /^[^\p{L}]*\d{7}[^\p{L}]*$/u.test(line.slice(word.length))
  const isWholeLine = hasNumber || /\p{L}/u.test(before) || numbersIn(text.slice(line.length)).length
  return (isWholeLine ? line : word).length
}

/** Some texts name the sender too: "寄件人：… 收件人：…". */
export function withoutSender(text: string): string {
  const start = text.search(SENDER)
  if (start < 0) return text
  const [before, sender] = [text.slice(0, start), text.slice(start)]
  return `${before}\n${withoutSender(sender.slice(endOfSender(sender, before)))}`
}
