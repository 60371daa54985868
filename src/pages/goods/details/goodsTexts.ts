/*
 * Puts the terms of a goods record into short texts: a service line, spec names, a freight prompt,
 * coloured labels and an explained sale mark. The functions share no state, and each reads the
 * record it is given. Parts that don't apply become empty or falsy and are dropped before the
 * result is joined or returned.
 */
import { returnFeeBadge } from '@/components/goods/goodsBadges'
import { returnTerms } from '@/components/goods/returnTerms'
import type { Tone } from '@/components/zrview-ui/libs/look'
import type { GoodsDetails } from '@/project/records/goods'
import { goodsType, hasReturnFee, saleMark } from '@/project/records/goodsRules'
import { markets } from '@/project/records/markets'
import { RETURN_FEE } from '@/project/records/serviceTerms'

/** The terms of the stall and the platform in one line. */
export const serviceText = (goods: GoodsDetails): string =>
  [
    returnTerms(goods)?.title,
    goods.seller_service?.print_type ? '自主打单' : '',
    hasReturnFee(goods) ? RETURN_FEE : '',
    '一件代发 · 极速退款',
  ]
    .filter(Boolean)
    .join(' · ')

/** The names of the specs, such as "颜色、尺码". */
export const specText = ({ specs }: GoodsDetails): string =>
  Object.values(specs)
    .map(({ spec_name }) => spec_name)
    .join('、')

export const promptText = ({ goods_type, site_id }: GoodsDetails): string => {
  // Gifts leave here, so their prompt has no freight, whatever their site.
  if (goods_type === goodsType.gift) return '礼品商品 | 不可退货'
  // The freight of 华强北 includes the packing.
  const freight = Number(site_id) === markets.huaqiangbei.id ? '含包材1.5元起' : '2元起'
  return `平台代发 快递费${freight} | 商品价格以批发实时拿货为准。`
}

interface GoodsLabel {
  text: string
  tone: Tone
}

const returnRateText = (rate: number | undefined): string => {
  // An unknown rate and a full one both need no label. A rate of 50 becomes "50%可退", and 0 becomes
  // "不可退货".
  if (rate === undefined || rate >= 100) return ''
  return rate > 0 ? `${rate}%可退` : '不可退货'
}

export const goodsLabels = (goods: GoodsDetails): GoodsLabel[] => {
  // `shows` may be any truthy value, such as the cloud_disk link itself. Where it is `true`, the
  // text alone decides.
  const labels: [text: string | undefined, tone: Tone, shows: unknown][] = [
    [goods.activity_info?.[0]?.name, 'main', true],
    ['精拍', 'success', goods.is_pass === 1],
    ['自有版权', 'primary', goods.is_copyright === 1],
    [returnRateText(goods.seller_service?.is_hold_refund_rate), 'warning', true],
    [returnFeeBadge.text, returnFeeBadge.type, hasReturnFee(goods)],
    ['不可代发', 'warning', goods.is_order === 0],
    ['云盘下载', 'primary', goods.cloud_disk],
  ]
  // Both text and condition have to hold: a rate of 100 gives an empty text and so no label,
  // although its `shows` is true.
  return labels.flatMap(([text, tone, shows]) => (text && shows ? [{ text, tone }] : []))
}

/** The sale mark ("现货", "精选" or the presale text) and what it means. Undefined for goods without one. */
export function saleLine(goods: GoodsDetails): { mark: string; text: string } | undefined {
  const mark = saleMark(goods)
  if (!mark) return undefined
  if (mark === '现货') return { mark, text: '商品库存充足，如有缺货将立即取消标识！' }
  if (mark === '精选') return { mark, text: '档口推荐商品，如发生缺货将立即取消标识！' }
  // With the two fixed marks handled, the mark left is the presale text, which is why is_presale
  // is taken as present.
  return {
    mark: goods.is_presale!,
    text: goods.is_presale === '预售中' ? '当前下单发货时间未定，请谨慎下单！' : '请根据预售时间下单发货！',
  }
}
