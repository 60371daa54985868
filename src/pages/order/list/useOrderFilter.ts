/*
 * Builds the filter for order lists from fixed option lists and the sites of the current user, and
 * hands it to `useFilter`, whose result it returns. The caller learns of a confirmed filter
 * through `onConfirm`. The sites are read once per call, so a later change of them doesn't reach
 * an existing filter.
 */
import { daysAgo } from '@/common/date'
import { ALL, useFilter } from '@/components/zrview-ui/filter/useFilter'
import { platformOptions } from '@/project/platformHelper'
import { platformCode } from '@/project/records/platforms'
import { $user } from '@/project/user'

const DAYS_BACK = 180

const platforms = [
  ALL,
  ...platformOptions(
    platformCode.pinduoduo,
    platformCode.taobao,
    platformCode.jd,
    platformCode.douyin,
    platformCode.xiaohongshu,
    platformCode.kuaishou,
  ),
]

const remarks = [ALL, { title: '是', value: '1' }, { title: '否', value: '2' }]

/**
 * Listed by urgency and not by `value`: 4 stands before 3. The values go with their titles, so
 * don't renumber them by position.
 */
const deadlines = [
  ALL,
  { title: '24小时内发货', value: '1' },
  { title: '48小时内发货', value: '2' },
  { title: '超过48小时', value: '4' },
  { title: '超时发货', value: '3' },
]

/**
 * One of these values is picked under the key `field`, while the text to look for is entered under
 * the separate key `value`.
 */
const fields = [
  { title: '订单号', value: 'order_id' },
  { title: '关联订单号', value: 'pt_order_sn' },
  { title: '快递单号', value: 'shipping_sn' },
  { title: '收件人姓名', value: 'shipping_name' },
  { title: '收件人手机', value: 'mobile' },
  { title: '备注', value: 'remark' },
]

/** The filter of the market order lists; with `days` it also offers the days of creation. */
export function useOrderFilter({ days = false, onConfirm }: { days?: boolean; onConfirm: () => void }) {
  // Without any sites this is an empty list, and the picker is hidden below.
  const sites = ($user.getSites() ?? []).map((site) => ({ title: site.site_name, value: site.site_id }))
  // A choice makes sense from two sites on. With a single site the picker is hidden and `ALL` is
  // left out, so that site is its sole option.
  const several = sites.length > 1
  return useFilter(
    [
      {
        kind: 'picker',
        key: 'site_id',
        label: '下单站点:',
        options: several ? [ALL, ...sites] : sites,
        hidden: !several,
      },
      { kind: 'picker', key: 'paitai', label: '关联平台:', options: platforms },
      { kind: 'picker', key: 'is_remark', label: '是否备注:', options: remarks },
      { kind: 'picker', key: 'pt_deliver_out_status', label: '是否超时发货:', options: deadlines },
      {
        kind: 'picker',
        key: 'field',
        label: '查找条件:',
        options: fields,
        input: { key: 'value', placeholder: '请输入查找内容' },
      },
      { kind: 'days', key: 'create_time', label: '创建时间:', min: daysAgo(DAYS_BACK), when: days },
    ],
    { title: '筛选订单', onConfirm },
  )
}
