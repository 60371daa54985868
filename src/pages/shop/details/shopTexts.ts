/*
 * Turns a stall's service settings into texts, either as titled rows or as one line of titles.
 * Both take the stall's own terms from `ownRows` and put drop shipping last, so a term added there
 * appears in both. The return fee is the exception, as it is added to the line alone.
 */
import { hasReturnFee } from '@/project/records/goodsRules'
import { RESALE_TERMS, RETURN_FEE, serviceTerms, type ServiceRow } from '@/project/records/serviceTerms'
import type { ShopItem } from '@/project/records/shop'

type Terms = Pick<ShopItem, 'seller_service' | 'refund_additional'>

const openedHoles: ServiceRow = {
  title: '商品开孔不可退',
  content: '特指商品扣眼开孔后，档口不接受退换货，且因影响二次销售站点将拒签退货，请谨慎下单！',
}

function returnRow(rate: number): ServiceRow {
  if (rate === 0) return serviceTerms.noReturns
  if (rate === 100)
    return { title: '支持退换货', content: '档口支持未下架或者过季商品，且不影响二次销售可申请退换货。' }
  return { title: `仅支持${rate}%退货`, content: `档口仅支持${rate}%退货，超出部分${RESALE_TERMS}` }
}

/** The terms that differ from stall to stall. */
function ownRows({ seller_service }: Terms): ServiceRow[] {
  if (!seller_service) return []
  const { is_hold_refund_rate: rate, is_hold_open_eye, print_type } = seller_service
  // The order here is the order on the page. `Number.isFinite` lets a rate of 0 through but drops
  // null, undefined and strings.
  return [
    ...(Number.isFinite(rate) ? [returnRow(rate)] : []),
    ...(is_hold_open_eye === 0 ? [openedHoles] : []),
    ...(print_type ? [serviceTerms.ownPrinting] : []),
  ]
}

export const serviceRows = (shop: Terms): ServiceRow[] => [...ownRows(shop), serviceTerms.dropShipping]

/** The terms in one line, with the return fee, which the rows don't mention. */
export function serviceText(shop: Terms): string {
  // Even a return fee isn't mentioned then, whereas `serviceRows` still gives the drop-shipping
  // row.
  if (!shop.seller_service) return ''
  const fee = hasReturnFee(shop) ? [RETURN_FEE] : []
  return [...ownRows(shop).map(({ title }) => title), ...fee, serviceTerms.dropShipping.title].join(' · ')
}

export const mainCategories = ({ main_cate = [] }: ShopItem): string =>
  main_cate.map(({ cate_name }) => cate_name).join(' ')
