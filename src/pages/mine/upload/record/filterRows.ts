/*
 * Describes the filters for upload records as data: the kind of control, the key, the label and
 * the choices of each row. Values are texts, so the numeric states from `dealStatus` are
 * converted. `as const` keeps kinds and keys as literal types.
 */
import { ALL } from '@/components/zrview-ui/filter/rows'
import { dealStatus } from '@/project/records/uploadRecord'

/**
 * Three choices of `is_auto` share the value '0', so a value alone doesn't tell which of them was
 * picked.
 */
export const filterRows = [
  {
    kind: 'picker',
    key: 'is_auto',
    label: '上货类型:',
    options: [
      ALL,
      { title: '上款任务', value: '1' },
      // The server distinguishes only between tasks (1) and everything else (0).
      { title: '手动上货', value: '0' },
      { title: '云商品库', value: '0' },
      { title: '上货软件', value: '0' },
    ],
  },
  {
    kind: 'picker',
    key: 'deal_status',
    label: '下架处理状态:',
    options: [
      ALL,
      { title: '下架待处理', value: `${dealStatus.waiting}` },
      { title: '已处理下架', value: `${dealStatus.handled}` },
    ],
  },
  {
    kind: 'picker',
    key: 'notification_type',
    label: 'Mireval商品状态:',
    options: [ALL, { title: '商品已下架', value: '1' }, { title: '商品已改价', value: '2' }],
  },
  {
    kind: 'picker',
    key: 'platform_is_xj',
    label: '平台商品状态:',
    options: [ALL, { title: '平台在售中', value: '0' }, { title: '平台已下架', value: '1' }],
  },
  { kind: 'text', key: 'pt_goods_id', label: '平台商品ID:', placeholder: '请输入平台商品ID' },
  { kind: 'text', key: 'mrv_goods_id', label: 'Mireval商品ID:', placeholder: '请输入Mireval商品ID' },
  { kind: 'days', key: 'create_time', label: '上传时间:', format: 'seconds' },
] as const
