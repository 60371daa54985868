import { computed } from 'vue'
import { daysAgo } from '@/common/date'
import { ALL, useFilter } from '@/components/zrview-ui/filter/useFilter'
import { platformCode } from '@/project/records/platforms'

const DAYS = 90

/** Options with the values `first`, `first + 1` and so on, as texts. */
const numbered = (first: number, ...titles: string[]) =>
  titles.map((title, at) => ({ title, value: String(first + at) }))

/** The filter of the platform order list. */
export function usePlatformOrderFilter(platform: number, onConfirm: () => void) {
  const isDouyin = platform === platformCode.douyin
  const isTikTok = platform === platformCode.tiktok
  const kind = 'picker'
  const filter = useFilter(
    [
      {
        kind,
        key: 'daifa_status',
        label: '是否挂起:',
        options: [...numbered(0, '未挂起'), ...numbered(2, '已挂起')],
      },
      {
        kind,
        key: 'is_group_order',
        label: '是否合单:',
        options: numbered(0, '否', '是').reverse(),
        when: !isTikTok,
      },
      { kind, key: 'is_buyer_remark', label: '买家留言:', options: numbered(0, '全部', '是', '否') },
      { kind, key: 'is_seller_words', label: '卖家备注:', options: [ALL, ...numbered(0, '是', '否')] },
      { kind, key: 'goods_num_type', label: '商品数量:', options: numbered(0, '全部', '单件', '多件') },
      {
        kind,
        key: 'deliverTimeType',
        label: '剩余发货时间:',
        options: [ALL, ...numbered(1, '24小时内发货', '48小时内发货', '超时发货')],
        when: isDouyin,
      },
      {
        kind,
        key: 'createTimeOrder',
        label: '订单排序:',
        options: [
          ALL,
          ...numbered(0, '下单时间大到小', '下单时间小到大', '支付金额大到小', '支付金额小到大'),
        ],
        when: isDouyin,
      },
      {
        kind,
        key: 'orderStatus',
        label: '订单状态:',
        options: [{ ...ALL, value: undefined }, ...numbered(0, '待发货', '已发货')],
        when: isTikTok,
      },
      { kind: 'text', key: 'order_sn', label: '订单号:', placeholder: '请输入查找的快递单号' },
      { kind: 'text', key: 'goods_id', label: '商品ID:', placeholder: '请输入平台商品ID,多个ID以逗号隔开' },
      { kind: 'days', key: 'create_time', label: '创建时间:', min: daysAgo(DAYS), maxRange: DAYS },
    ],
    { onConfirm },
  )
  const initialParams = { is_group_order: isTikTok ? 0 : 1, daifa_status: 0 }
  return {
    filter,
    params: computed(() => (filter.params.daifa_status === undefined ? initialParams : filter.params)),
  }
}
