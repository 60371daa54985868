/*
 * Describes the filter of the refund list as data: each row has a kind of input, a label and the
 * `key` under which its value is sent to the server. The pickers put `ALL` before their own
 * options, and it is sent as an empty text.
 */
import { ALL, type FilterRow } from '@/components/zrview-ui/filter/useFilter'
import { refundStatusList, refundTypeList } from '@/project/records/refund'

const courierTypeList = [
  { title: '未知', value: '0' },
  { title: '原件退回', value: '1' },
  { title: '非原件退回', value: '2' },
]

/**
 * '0' is a real choice here, "unknown type", and differs from the empty text of `ALL`. Code that
 * treats both as empty would lose this option.
 */
const refundGoodsTypeList = [
  { title: '部分退款', value: '1' },
  { title: '全部退款', value: '2' },
  { title: '未知类型', value: '0' },
]

const orderRemarkList = [
  { title: '有备注', value: '1' },
  { title: '无备注', value: '0' },
]

export const filterRows: FilterRow[] = [
  { kind: 'picker', key: 'refund_type', label: '退款类型:', options: [ALL, ...refundTypeList] },
  { kind: 'picker', key: 'refund_status', label: '退款状态:', options: [ALL, ...refundStatusList] },
  { kind: 'picker', key: 'courier_type', label: '快递类型:', options: [ALL, ...courierTypeList] },
  {
    kind: 'picker',
    key: 'refund_goods_type',
    label: '退货商品类型:',
    options: [ALL, ...refundGoodsTypeList],
  },
  { kind: 'picker', key: 'is_order_remark', label: '订单备注:', options: [ALL, ...orderRemarkList] },
  { kind: 'text', key: 'order_id', label: '订单号:', placeholder: '请输入查找的订单号' },
  { kind: 'text', key: 'courier_no', label: '快递单号:', placeholder: '请输入查找的快递单号' },
  { kind: 'days', key: 'create_time', label: '创建时间:' },
]
