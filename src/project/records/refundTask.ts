import type { Id } from './common'

export const taskStatus = { waiting: 0, running: 1, suspended: 2, done: 3, closed: -1 } as const
export const taskType = { verifyRefund: 1, other: 2 } as const

/** `file_type` of a video; anything else is a picture. */
export const VIDEO_FILE = 2

export const commitTypeList = [
  { title: '未知', value: '0' },
  { title: '平台', value: '1' },
  { title: 'Mireval', value: '2' },
]

export const dealStatusList = [
  { title: '待处理', value: `${taskStatus.waiting}` },
  { title: '处理中', value: `${taskStatus.running}` },
  { title: '已挂起', value: `${taskStatus.suspended}` },
  { title: '已处理', value: `${taskStatus.done}` },
  { title: '已关闭', value: `${taskStatus.closed}` },
]

export const taskTypeList = [
  { title: '核实退款', value: `${taskType.verifyRefund}` },
  { title: '其他', value: `${taskType.other}` },
]

export const dealTypeList = [
  { title: '待仓库处理', value: '0' },
  { title: '待客服处理', value: '1' },
  { title: '待客户处理', value: '2' },
  { title: '处理完成', value: '3' },
]

/** A question about a returned parcel that the platform's staff and the user clear up. */
export interface ReturnTaskRow {
  id: Id
  courier_no: string
  /** Empty until the parcel's order is known. */
  order_id: Id
  create_time: string
  is_read: number
  deal_status: number
  deal_status_text: string
  /** Who has to act next. */
  deal_type_text: string
  task_type_text: string
  /** Whether the order came from a platform or from our own market. */
  commit_type_text: string
  task_desrc: string
}

export interface TaskLogEntry {
  create_time: string
  /** Who has written the entry. */
  log_type: string
  action: string
  content: string
  image_list: string[]
}

/** The same task in full. */
export interface ReturnTaskItem extends ReturnTaskRow {
  image_array: { file_type: number; image_url: string }[]
  log_list: TaskLogEntry[]
}

export const isOpenTask = ({ deal_status }: Pick<ReturnTaskRow, 'deal_status'>): boolean =>
  deal_status !== taskStatus.done && deal_status !== taskStatus.closed
