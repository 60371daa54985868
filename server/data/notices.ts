import { timeBefore } from './chance'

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

/** The popup on the home tab shows the title and the dates, and opens the announcement. */
export const springFestival = {
  id: 12,
  title: '年前发货安排',
  dates: ['1月20日 停止接单', '1月22日 最后发货', '2月5日 恢复拿货'],
}

/** The platform's announcements, newest first. */
export const makeAnnouncements = () => [
  announcement(
    springFestival.id,
    2,
    springFestival.title,
    '春节期间各站点仓库的安排如下，请合理安排备货时间：',
    ...springFestival.dates.map((date) => `<strong>${date}</strong>`),
    '部分快递公司节假日不派件，物流更新可能延迟，请提前告知您的买家。',
    '<img src="/api/files/static/mobile/Generation_1.png" width="1500" alt="代发流程">',
    // The app must not execute scripts in an announcement.
    '祝各位生意兴隆！<script>alert("公告里的脚本")</script>',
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
