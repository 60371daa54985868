import type { MessageItem } from '@/project/records/notice'

/** The text of the first link in a notice about new goods is the address of their page, which ends in "<id>.html". */
export function linkedGoodsId({ title, variable }: Pick<MessageItem, 'title' | 'variable'>) {
  const end = variable.indexOf('</a>')
  if (!title.includes('商品上新') || end < 0) return
  const pieces = variable.slice(variable.indexOf('>') + 1, end).split('/')
  return pieces.find((piece) => piece.endsWith('.html'))?.match(/^(\d+)\.html$/)?.[1]
}

/** Messages about an order start with two characters and the order id. As a number the id would lose digits. */
export const linkedOrderId = ({ variable }: Pick<MessageItem, 'variable'>) =>
  variable.slice(2).match(/^\d{18}/)?.[0]
