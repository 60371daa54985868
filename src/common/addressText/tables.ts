import { isLabel, markLabels } from './labelMarks'
import { CLOTHES } from './likeness'

/** A colour, a size or a courier: "红色 M". A row without one has no goods: "永新袜业" is a company. */
const VARIANT =
  /均码|[SMLX\d]码(?!头)|[款货]号|[黑白红蓝绿灰黄粉紫杏棕咖橙米]色(?!\p{Script=Han})|(?:^| )(?:\d*X*[SML]|[大中小]号)$|^[发走]?(?:顺丰|中通|圆通|申通|韵达|极兔|邮政|京东|EMS)$/iu
const COUNT = /^\d{1,3}件?$/
const ADDRESS_OR_NUMBER =
  /[省市区县镇乡村路街道巷弄楼栋幢座室厂院校园苑庭寓厦湾店城]|广场|[^款货大中小]号|\d{7}/

/** "收货人：毛衣哥" names the receiver, not a sweater. */
const isLabelledReceiver = (cell: string): boolean => /^⟦(?:name|address)⟧/.test(markLabels(cell))

const isGoods = (cell: string): boolean =>
  [VARIANT, COUNT, CLOTHES].some((kind) => kind.test(cell)) &&
  !ADDRESS_OR_NUMBER.test(cell) &&
  !isLabelledReceiver(cell)

/** Removes the goods from a row such as "连衣裙 → 红色 M → 2 → 李四 → 139… → 浙江省…", and a line that has only goods. */
function withoutGoods(line: string): string {
  const cells = line.split('\t').map((cell) => cell.trim())
  const hasVariant = cells.some((cell) => VARIANT.test(cell) && isGoods(cell))
  return hasVariant ? cells.filter((cell) => !isGoods(cell)).join('\t') : line
}

const isTitles = (line: string): boolean => line.includes('\t') && line.split('\t').filter(isLabel).length > 1

/**
 * Writes a row below its titles as labelled lines: "收件人：李四". Titles that are no label are left out with their cells, and
 * so are goods in a row without titles.
 */
export function withoutTable(text: string): string {
  const lines = text.split('\n')
  const top = lines.findIndex(isTitles)
  const [titles, cells = [], next = []] = lines.slice(top).map((line) => line.split('\t'))
  if (top < 0 || titles.length !== cells.length || next.length > 1) return lines.map(withoutGoods).join('\n')
  const values = titles.flatMap((title, at) => (isLabel(title) && cells[at] ? `${title}：${cells[at]}` : []))
  return [...lines.slice(0, top), ...values, ...lines.slice(top + 2).map(withoutGoods)].join('\n')
}
