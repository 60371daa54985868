import { ALL, type FilterOption } from '@/components/zrview-ui/filter/rows'
import { checkStatus, noticeType, type OrderNoticeItem } from '@/project/records/notice'

export const typeList: FilterOption[] = [
  ALL,
  { title: '订单商品下架', value: noticeType.offSale },
  { title: '订单缺货', value: noticeType.shortage },
  { title: '订单改礼品', value: noticeType.turnedGift },
  { title: '上货商品下架/改价', value: noticeType.upload },
  { title: '吊牌入库', value: noticeType.hangTags },
]

export const statusList: FilterOption[] = [
  ALL,
  { title: '待处理', value: checkStatus.waiting },
  { title: '已处理', value: checkStatus.handled },
]

export const isWaiting = ({ check_status }: OrderNoticeItem): boolean => check_status === checkStatus.waiting

export function subjectOf({ notice_type }: OrderNoticeItem): 'order' | 'upload' | 'hangTags' | undefined {
  switch (notice_type) {
    case noticeType.offSale:
    case noticeType.shortage:
    case noticeType.turnedGift:
      return 'order'
    case noticeType.upload:
      return 'upload'
    case noticeType.hangTags:
      return 'hangTags'
  }
}

/** The notice's text in parts. Every second part is highlighted. */
export function textOf({ notice_type, notice_type_text, content, site_info }: OrderNoticeItem): string[] {
  switch (notice_type) {
    case noticeType.offSale:
    case noticeType.shortage:
      return ['当前订单存在商品', notice_type_text, '，请及时前往“订单详情”修改款式或进行其他处理！']
    case noticeType.turnedGift:
      return [
        '当前订单已自动转换成’礼品单‘并已发货，差价已返还至钱包。请用户自行通知买家情况，如后续需继续发货，请重新使用手工下单！',
      ]
    case noticeType.upload:
      return [`${content}具体信息可前往“上货管理”查看。`]
    case noticeType.hangTags:
      return [
        '您申请的寄到',
        `${site_info?.site_name ?? ''}站`,
        '仓库的吊牌',
        content,
        '，请前往“吊牌中心”查看具体信息！',
      ]
    default:
      return [content]
  }
}
