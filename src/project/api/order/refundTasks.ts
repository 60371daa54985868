/** Questions about returned parcels: see `ReturnTaskRow`. */
import { taskRowShape, taskShape } from '../../records/afterSalesShapes'
import type { Id, ListQuery, PagedRows, WithId } from '../../records/common'
import type { ReturnTaskItem, ReturnTaskRow } from '../../records/refundTask'
import { get, pagedRows, post, reads } from '../calls'

/**
 * A task is opened with a courier number, discussed through replies, and then completed or
 * cancelled. None of these requests reloads the task, so the details have to be loaded again to
 * show a new reply.
 */
export const refundTasks = {
  loadRefundTaskList: (params: ListQuery) =>
    get<PagedRows<ReturnTaskRow>>('v1/returnTask/getList', params)
      .then(reads({ total: 'number', data: [taskRowShape] }))
      .then(pagedRows),
  loadRefundTaskDetails: (params: WithId) =>
    get<ReturnTaskItem>('v1/returnTask/getInfo', params).then(reads(taskShape, 'id')),
  // Both `content` and `image_list` are required; a reply without pictures passes an empty array.
  addReplyRefundTaskDetails: (params: { id: Id; content: string; image_list: string[] }) =>
    post('v1/returnTask/addLog', params),
  applyReturnTask: (params: { task_type: number; courier_no: string; task_desrc: string }) =>
    post('v1/returnTask/add', params),
  confirmReturnTask: (params: WithId) => post('v1/returnTask/completeTask', params),
  cancelReturnTask: (params: WithId) => post('v1/returnTask/delTask', params),
  // `applyReturnTask` sends no order id, so the link to an order is made by this separate request.
  editReturnTaskOrderId: (params: { id: Id; order_id: Id }) => post('v1/returnTask/setOrderId', params),
}
