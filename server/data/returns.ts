import { markets, type Site } from './sites'

const remark =
  '<p><strong>退货须知</strong></p><p>1. 包裹内请放入写有订单号和手机号的纸条。</p>' +
  '<p>2. 请勿使用到付，仓库不签收到付件。</p><p>3. 寄出后请在售后单中填写快递单号，到货后1至2个工作日验收。</p>'

const applicationNotes =
  '<h1>售后须知</h1><p>1. 未发货的订单审核通过后，款项退回账户余额。</p>' +
  '<p>2. 退货商品须保持吊牌、包装完好，快递费和服务费不退。</p>'

const notes = ['退货请寄往下单站点对应的地址，寄错站点会延误处理。', '春节前后仓库收件较慢，请留意物流。']

/** The address of each site for returned parcels. As on the platform, only the first entry has the general notes. */
export const returnAddresses = (sites: Site[]) =>
  sites.map(({ site_name, site_id, company_address }, index) => ({
    site_name,
    refund_name: `${site_name}退货组`,
    refund_phone: `1390000${String(site_id).padStart(4, '0')}`,
    refund_address: company_address.split(' ')[0] || `${site_name}市代发中心${site_id}号仓退货窗口`,
    site_note: site_id === markets.shahe.id ? '退货无忧商品请在面单备注“无忧”。' : '',
    ...(index === 0 && { note_list: notes, refundAddressRemark: remark }),
  }))

/** One site's address, with the notes for the refund pages of an order. */
export const returnAddressOf = (site: Site) => ({
  ...returnAddresses([site])[0],
  applyRefundRemark: applicationNotes,
})
