/*
 * Keeps the tasks that users give to the warehouse about returned parcels, with a log for each.
 * taskOf makes a new task that waits for the warehouse, logByUser appends to its log, and
 * demoTasks builds the examples through taskOf too. Stored tasks hold only codes; taskRecord adds
 * the matching titles when a task is sent.
 */
import {
  commitTypeList,
  dealStatusList,
  dealTypeList,
  type ReturnTaskItem,
  taskStatus,
  taskType,
  taskTypeList,
  VIDEO_FILE,
} from '../../../src/project/records/refundTask'
import { HOUR, now, timeText } from '../clock'
import { findGoods, picture } from '../goods'
import { orderId } from '../orders/order'
import { ownList } from '../owner'
import { siteInfo } from '../sites'
import { titleOf } from './titleOf'

/** `deal_type`: who has to act next. */
export const dealType = { warehouse: 0, service: 1, user: 2, nobody: 3 }
/** `commit_type`: where the order was made. */
export const commitType = { unknown: 0, platform: 1, market: 2 }

/**
 * These fields are left out of the stored task, so a changed code can't keep an outdated text.
 */
type Texts = 'deal_status_text' | 'deal_type_text' | 'task_type_text' | 'commit_type_text'

export interface Task extends Omit<ReturnTaskItem, Texts> {
  site_id: number
  deal_type: number
  task_type: number
  commit_type: number
}

const entry = (
  time: number,
  log_type: string,
  action: string,
  content: string,
  image_list: string[] = [],
) => ({
  create_time: timeText(time),
  log_type,
  action,
  content,
  image_list,
})

/**
 * Appends at the end, so the log runs from oldest to newest. Without `pictures` the entry gets an
 * empty list.
 */
export function logByUser(task: Task, action: string, content: string, pictures?: string[]) {
  task.log_list.push(entry(now(), '用户', action, content, pictures))
}

/**
 * The description also becomes the first log entry, with the same time as the task. The fixed
 * fields come after `own`, so a caller that needs another status or order id has to change the
 * result, as demoTasks does.
 */
export const taskOf = (
  own: Pick<Task, 'id' | 'task_type' | 'courier_no' | 'task_desrc'>,
  site: string,
  time = now(),
): Task => ({
  ...own,
  site_id: siteInfo(site).site_id,
  order_id: '',
  create_time: timeText(time),
  is_read: 1,
  deal_status: taskStatus.waiting,
  deal_type: dealType.warehouse,
  commit_type: commitType.unknown,
  image_array: [],
  log_list: [entry(time, '用户', '创建任务', own.task_desrc)],
})

function demoTasks(): Task[] {
  // Counts back from the last full hour, so the demo times are even: at 10:42, 3 hours ago is
  // 07:00.
  const ago = (hours: number) => now() - (now() % HOUR) - hours * HOUR
  // The `!` only quiets the type check: goods 10001 have to exist for the demo photos.
  const photos = (['front', 'detail', 'close'] as const).map((view) => picture(findGoods(10001)!, view, 800))
  const task = (
    id: number,
    hours: number,
    task_desrc: string,
    own: Partial<Task> = {},
    site = 'www',
  ): Task => {
    const courier_no = `7731902846${id}`
    const made = taskOf({ id, task_type: taskType.verifyRefund, courier_no, task_desrc }, site, ago(hours))
    // `own` overrides the defaults, but its log is appended to the first entry. With the spread
    // alone it would replace the entry about the task's creation.
    return { ...made, ...own, log_list: [...made.log_list, ...(own.log_list ?? [])] }
  }
  // Newest first, with falling ids. The log entries of a task need fewer hours than the task
  // itself, or they would be older than its creation: 904 was made 28 hours ago and has entries
  // from 22 and 20.
  return [
    task(905, 3, '买家说已经寄回，请帮忙确认是否到仓'),
    task(904, 28, '包裹显示已签收，还没有收到退款', {
      order_id: orderId(1054),
      is_read: 0,
      deal_status: taskStatus.running,
      deal_type: dealType.user,
      commit_type: commitType.market,
      image_array: [
        { file_type: VIDEO_FILE, image_url: '/api/pictures/video/goods.mp4' },
        ...photos.map((image_url) => ({ file_type: 1, image_url })),
      ],
      log_list: [
        entry(ago(22), '仓库', '拆包验货', '包裹内一件，袖口有污渍', photos.slice(1)),
        entry(ago(20), '客服', '回复', '请确认是否按瑕疵品处理'),
      ],
    }),
    task(
      903,
      75,
      '退回的两件中有一件不是本店商品',
      {
        task_type: taskType.other,
        deal_status: taskStatus.suspended,
        deal_type: dealType.service,
        commit_type: commitType.platform,
        log_list: [entry(ago(70), '客服', '挂起', '等待档口确认')],
      },
      'hz',
    ),
    task(902, 200, '请核实退款金额', {
      order_id: orderId(1038),
      deal_status: taskStatus.done,
      deal_type: dealType.nobody,
      commit_type: commitType.market,
      log_list: [entry(ago(190), '客服', '处理完成', '金额无误，已退回余额')],
    }),
    task(901, 400, '单号填错了', {
      task_type: taskType.other,
      deal_status: taskStatus.closed,
      deal_type: dealType.nobody,
    }),
  ]
}

export const tasksOf = ownList(demoTasks)

/**
 * The copy is shallow: `log_list` and `image_array` are still the stored task's own arrays, so
 * changing them in a reply changes the task.
 */
export const taskRecord = (task: Task): Task & ReturnTaskItem => ({
  ...task,
  deal_status_text: titleOf(dealStatusList, task.deal_status),
  deal_type_text: titleOf(dealTypeList, task.deal_type),
  task_type_text: titleOf(taskTypeList, task.task_type),
  commit_type_text: titleOf(commitTypeList, task.commit_type),
})
