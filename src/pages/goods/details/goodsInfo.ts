/*
 * Turns a goods record into rows for display: its parameters as names with values, and its
 * services as titles with terms. The services are first collected in a fixed order, with a gap for
 * each that doesn't apply, and the gaps are then removed. The site matters only for the text on
 * returns.
 */
import type { GoodsDetails } from '@/project/records/goods'
import { hasReturnFee, returnPolicy } from '@/project/records/goodsRules'
import { markets } from '@/project/records/markets'
import { returnFeeTerms, serviceTerms, type ServiceRow } from '@/project/records/serviceTerms'

interface ParameterRow {
  attr_name: string
  value: string
}

/**
 * A record without attrs still gets the first two rows.
 */
export const parameterRows = ({ goods_sn, image_type_desc, attrs }: GoodsDetails): ParameterRow[] => [
  { attr_name: '货号', value: goods_sn },
  { attr_name: '图片类型', value: image_type_desc },
  ...(attrs ?? []),
]

/** The badges explain the same terms in other words (components/goods/returnTerms.ts). */
const returnRow = (policy: number, site: number): ServiceRow | undefined => {
  if (policy === returnPolicy.none) return serviceTerms.noReturns
  if (policy === returnPolicy.unopened)
    return {
      title: '支持退换货(开孔不可退)',
      content:
        '档口支持未下架、非特价或过季商品，并且特指衣服裤子等扣眼未开孔，在不影响二次销售的情况下可申请退货。\n 注：如衣服裤子等扣眼已开（已影响二次销售），档口不接受退换货将拒签退货，请谨慎下单！',
    }
  // The exact policies are handled above, so 2 to 99 end here without a row, while 100 and 120
  // both go on to the full terms.
  if (policy < returnPolicy.all) return undefined
  const warning =
    '\n[沙河站]特别提醒:\n如档口已退款系统将自动退款到自己账户，平台不对退货结果负责。且本平台支持退货自动重发功能可提升发货率。注：特别是下列情况请尽量提前跟档口确认:1、特殊时间(如春节前、双十一); 2、出售太久(超过15天); 3、件数太多 (超过10件) '
  return {
    title: '支持退换货',
    content: `档口支持未下架、非特价或过季商品、在不影响二次销售的情况下可申请退货.${site === markets.shahe.id ? warning : ''}`,
  }
}

/** The services of stall and platform for these goods, each with its terms. */
export function serviceRows(goods: GoodsDetails, site: number): ServiceRow[] {
  const rows: (ServiceRow | false | undefined)[] = [
    returnRow(goods.refund_type, site),
    Boolean(goods.seller_service?.print_type) && serviceTerms.ownPrinting,
    hasReturnFee(goods) && returnFeeTerms(goods),
    serviceTerms.dropShipping,
    {
      title: '极速退款',
      content: '平台代发商品满足相应条件时，提交退款申请将会迅速通过审核并退款至钱包余额。',
    },
  ]
  // Comparing with undefined and false lets TypeScript narrow the result to ServiceRow[], which
  // filter(Boolean) would not do.
  return rows.filter((row) => row !== undefined && row !== false)
}
