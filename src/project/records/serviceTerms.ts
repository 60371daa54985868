import type { Money } from './common'

export interface ServiceRow {
  title: string
  content: string
}

/** What happens to returned goods that the stall refuses. */
export const RESALE_TERMS =
  '退货商品在不影响二次销售的情况下将转入退货备货仓进行重发系统（注：退货重发指转入备货仓款将继续用于发售平台商家销售的对应款），重发款需在货款扣除5%服务费（用于占用库房租用跟重新打包）后退回到用户余额'

/** The terms that pages of stalls and of goods have in common. */
export const serviceTerms = {
  noReturns: { title: '不支持退换货', content: `档口不支持退换货，${RESALE_TERMS}` },
  ownPrinting: {
    title: '自主打单',
    content: '档口每天出单后将自行打单备货，每天平台截单时间后由档口自行安排是否继续打备货单！',
  },
  dropShipping: { title: '一件代发', content: '档口支持一件起批，可通过平台下单完成一件代发。' },
} satisfies Record<string, ServiceRow>

export const RETURN_FEE = '需收档口退货费'

export const returnFeeTerms = ({ refund_additional }: { refund_additional?: Money }): ServiceRow => ({
  title: RETURN_FEE,
  content: `档口针对该商品在出货后退货时收取${refund_additional}元费用，请谨慎选择下单该商品！`,
})
