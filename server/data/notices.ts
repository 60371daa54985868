import { timeBefore } from './chance'
import { orderId } from './orders/order'

/** Announcements of the platform, the latest first. */
interface Announcement {
  id: number
  title: string
  create_time: string
  author: string
  click: number
  content: string
}

const announcement = (id: number, daysAgo: number, title: string, ...paragraphs: string[]): Announcement => ({
  id,
  title,
  create_time: timeBefore(daysAgo, id),
  author: '平台运营',
  click: 1200 + ((id * 377) % 4000),
  content: paragraphs.map((text) => `<p>${text}</p>`).join(''),
})

export const makeAnnouncements = () => [
  announcement(
    12,
    2,
    '节假日代发安排',
    '法定节假日各站点仓库照常收货，<strong>备货单于14:30最后一次打印</strong>，之后的订单于次日处理。',
    '部分快递公司节假日不派件，物流更新可能延迟，请提前告知您的买家。',
  ),
  announcement(
    11,
    8,
    '沙河站“退货无忧”商品增加',
    '沙河站新增一批支持退货无忧的档口，商品带有“退”标识，签收后7天内可申请退货退款。',
    '拆封、清洗或剪标的商品不在退货范围内。',
  ),
  announcement(
    10,
    16,
    '泉州站供应商联盟盘点通知',
    '泉州站盘点期间暂停发货，下单时会有提示。盘点结束后按付款先后依次发出。',
  ),
  announcement(
    9,
    24,
    '华强北站上线手机壳定制图',
    '选购手机壳时，可在商品详情中下载已排版的高清图，用于您的店铺主图。',
  ),
  announcement(
    8,
    36,
    '关于偏远地区运费调整的说明',
    '即日起，新疆、西藏等地区的运费按快递公司的新价格执行，提交订单时以页面显示为准。',
  ),
]

/** What the user is asked to look at in his orders. `check_status`: 0 waiting, 2 dealt with. */
export interface OrderNotice {
  id: number
  create_time: string
  notice_type: number
  notice_type_text: string
  check_status: number
  check_status_text: string
  order_id: string
  content: string
  site_id: number
  pt_id: number
}

const orderNotice = (
  id: number,
  type: number,
  text: string,
  order_id: string,
  content: string,
): OrderNotice => ({
  id,
  create_time: timeBefore(6 - id, id),
  notice_type: type,
  notice_type_text: text,
  check_status: 0,
  check_status_text: '待处理',
  order_id,
  content,
  site_id: 1,
  pt_id: 1,
})

export const makeOrderNotices = () => [
  orderNotice(5, 1, '缺货', orderId(1013), '商品暂时缺货，预计后天到货，可等待或更换商品。'),
  orderNotice(4, 2, '地址异常', orderId(1011), '收件地址无法送达，请修改后再发货。'),
  orderNotice(3, 1, '缺货', orderId(2103), '颜色“米白”缺货，档口建议换为“杏色”。'),
]
