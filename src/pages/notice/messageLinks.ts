import type { MessageItem } from '@/project/records/notice'

/** A notice of new goods names them in its first link's text: an address that ends in "<id>.html". */
export function linkedGoodsId({ title, variable }: Pick<MessageItem, 'title' | 'variable'>) {
  const end = variable.indexOf('</a>')
  if (!title.includes('商品上新') || end < 0) return
  const pieces = variable.slice(variable.indexOf('>') + 1, end).split('/')
  return pieces.find((piece) => piece.endsWith('.html'))?.match(/^(\d+)\.html$/)?.[1]
}

/** A message about an order has its number from the third character on. It is too long for a number. */
export const linkedOrderId = ({ variable }: Pick<MessageItem, 'variable'>) =>
  variable.slice(2).match(/^\d{18}/)?.[0]
