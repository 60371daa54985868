/**
 * Supplies the text and the picture path for an empty page or list. The keys of `texts` define the
 * accepted modes, so a new entry extends the type as well.
 */
const texts = {
  car: '购物车为空',
  page: '页面不存在',
  search: '没有搜索结果',
  address: '没有收货地址',
  wifi: '没有WiFi',
  order: '订单为空',
  coupon: '没有优惠券',
  favor: '暂无收藏',
  permission: '无权限',
  history: '无历史记录',
  news: '无新闻列表',
  message: '消息列表为空',
  list: '列表为空',
  data: '暂无任何内容',
  comment: '暂无评论',
}

export type EmptyMode = keyof typeof texts

export const emptyPicture = (mode: string): string => `/static/empty/${mode}.png`

/**
 * `hasOwn` keeps inherited names such as "toString" from being taken for a mode.
 */
export const emptyText = (mode: EmptyMode): string => (Object.hasOwn(texts, mode) ? texts[mode] : '暂无数据')

/** Lists show another text than pages when there are no coupons. */
export const emptyTextOfList = (mode: EmptyMode): string =>
  mode === 'coupon' ? '暂无任何优惠券!' : emptyText(mode)
