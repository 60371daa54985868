/*
 * Answers member requests about after-sales tasks, from filing through replies to their end.
 * Handlers change the task found in `tasksOf(call)` in place, so no save step follows. Replies,
 * order numbers and endings are logged with `logByUser`, while `deal_type` tells who has to act
 * next.
 */
import { isOpenTask, taskStatus, taskTypeList } from '../../src/project/records/refundTask'
import { titleOf } from '../data/afterSales/titleOf'
import { commitType, dealType, logByUser, taskOf, taskRecord, tasksOf } from '../data/afterSales/tasks'
import { byId } from '../data/lists'
import { nextSerial, ordersOf } from '../data/orders'
import { searchRows } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const findTask = (call: MemberCall) => byId(tasksOf(call), call.number('id'), '售后任务不存在')

function findOpenTask(call: MemberCall) {
  const task = findTask(call)
  return isOpenTask(task) ? task : refuse('售后任务已结束')
}

/**
 * Builds the handler for either way of ending a task. `findOpenTask` runs before the assignment,
 * so a task that has ended keeps its first outcome and gets no second log entry.
 */
const endWith = (deal_status: number, action: string) => (call: MemberCall) => {
  const task = Object.assign(findOpenTask(call), { deal_status, deal_type: dealType.nobody })
  logByUser(task, action, '用户结束了任务')
  return ok()
}

export const refundTasks: Group = ({ member }) => {
  member('GET', 'v1/returnTask/getList', (call) => {
    const found = searchRows(tasksOf(call).map(taskRecord), call, {
      equal: ['site_id', 'commit_type', 'deal_status', 'task_type', 'deal_type'],
    })
    // Images and log are left out of the list rows; `getInfo` sends the full record.
    return paged(
      found.map(({ image_array: _files, log_list: _log, ...row }) => row),
      call,
    )
  })

  // Marks the task as read before the record is built, so the answer already shows it.
  member('GET', 'v1/returnTask/getInfo', (call) =>
    ok(taskRecord(Object.assign(findTask(call), { is_read: 1 }))),
  )

  member('POST', 'v1/returnTask/add', (call) => {
    const task_type = call.number('task_type')
    if (!titleOf(taskTypeList, task_type)) refuse('请选择售后类型')
    const courier_no = call.text('courier_no') || refuse('请填写快递单号')
    const task_desrc = call.text('task_desrc') || refuse('请填写内容说明')
    // Put in front, so the newest task leads the list.
    tasksOf(call).unshift(taskOf({ id: nextSerial(call), task_type, courier_no, task_desrc }, call.site))
    return ok()
  })

  member('POST', 'v1/returnTask/addLog', (call) => {
    const task = findTask(call)
    logByUser(
      task,
      '回复',
      call.text('content') || refuse('请填写回复内容'),
      call.list('image_list').map(String),
    )
    // Only a task waiting for the user passes to the service. An ended one stays with nobody, even
    // though replies to it are accepted.
    if (task.deal_type === dealType.user) task.deal_type = dealType.service
    return ok()
  })

  member('POST', 'v1/returnTask/setOrderId', (call) => {
    const task = findOpenTask(call)
    const number = call.text('order_id') || refuse('请填写订单号')
    task.order_id = number
    // The number is not refused if unknown: one that equals an order id of the member means
    // `market`, any other `platform`.
    task.commit_type = ordersOf(call).some(({ id }) => id === number)
      ? commitType.market
      : commitType.platform
    logByUser(task, '设置订单号', number)
    return ok()
  })

  member('POST', 'v1/returnTask/delTask', endWith(taskStatus.closed, '关闭任务'))
  member('POST', 'v1/returnTask/completeTask', endWith(taskStatus.done, '处理完成'))
}
