import { goodsType, returnPolicy } from '@/project/records/goodsRules'
import { markets } from '@/project/records/markets'
import type { ServiceRow } from '@/project/records/serviceTerms'
import type { LabelledGoods } from './goodsBadges'

const NO_RETURNS =
  '该档口不支持退货、换货。退回的商品如不影响二次销售，将转入退货库存进行转寄（退货库存用于其他卖家下单的同款商品）。转寄成功后，商品金额扣除5%的服务费（用于仓储及重新打包）后退回您的余额。'
const UNOPENED_RETURNS =
  '档口支持未下架、非特价或过季商品，且衣服、裤子的扣眼未开孔，在不影响二次销售的情况下可申请退货。\n注：扣眼一旦开孔，档口将拒绝退货并拒收退回的包裹，请谨慎下单！'
const RETURNS = '档口支持未下架、非特价或过季商品、在不影响二次销售的情况下可申请退货.'
/** At 沙河 the platform isn't liable for returns. */
const SHAHE_NOTE =
  '\n[沙河站]特别提醒:\n档口退款后，款项会自动退回您的账户，平台不对退货结果负责。平台会自动转寄退货商品，以提高发货率。以下情况请提前与档口确认：\n1、特殊时期（春节前、双十一）；\n2、商品上架时间过长（超过15天）；\n3、件数过多（超过10件）。'

/**
 * The stall's terms for returns, as the badges explain them. Undefined for an unknown `refund_type`. The goods page has
 * wordings of its own (`returnRow` in goodsInfo.ts).
 */
export function returnTerms(goods: LabelledGoods): ServiceRow | undefined {
  const policy = Number(goods.refund_type ?? NaN)
  if (policy === returnPolicy.none) {
    const isGift = Number(goods.goods_type) === goodsType.gift
    return { title: '不支持退货', content: isGift ? '当前商品为礼品商品，不支持退货！' : NO_RETURNS }
  }
  if (policy === returnPolicy.unopened) return { title: '支持退货(开孔不可退)', content: UNOPENED_RETURNS }
  if (policy >= returnPolicy.all)
    return {
      title: '支持退货',
      content: RETURNS + (Number(goods.site_id) === markets.shahe.id ? SHAHE_NOTE : ''),
    }
}
