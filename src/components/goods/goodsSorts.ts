/** `sort` of the goods lists. The empty text is the server's own order. */
export const goodsSort = {
  standard: '',
  newest: 'create_timeBYdesc',
  cheapest: 'priceBYasc',
  dearest: 'priceBYdesc',
} as const

/** As the sort menu offers them. */
export const goodsSorts = [
  { name: '综合排序', value: goodsSort.standard },
  { name: '新品优先', value: goodsSort.newest },
  { name: '低价优先', value: goodsSort.cheapest },
  { name: '高价优先', value: goodsSort.dearest },
]
