/** The values of `sort` in the calls for goods lists. */
export const goodsSort = {
  standard: '',
  newest: 'create_timeBYdesc',
  cheapest: 'priceBYasc',
  dearest: 'priceBYdesc',
} as const

/** The rows of the sort menu. */
export const goodsSorts = [
  { name: '综合排序', value: goodsSort.standard },
  { name: '新品优先', value: goodsSort.newest },
  { name: '低价优先', value: goodsSort.cheapest },
  { name: '高价优先', value: goodsSort.dearest },
]
