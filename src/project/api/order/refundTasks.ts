/** Tasks that the seller gives the returns desk. */
import type { Id, ListQuery, Loose, Page, WithId } from '../../records/common'
import { get, post } from '../calls'

export const refundTasks = {
  loadRefundTaskList: (params: ListQuery) => get<Page<Loose>>('v1/returnTask/getList', params),
  loadRefundTaskDetails: (params: WithId) => get<Loose>('v1/returnTask/getInfo', params),
  addReplyRefundTaskDetails: (params: { id: Id; content: string; image_list: string[] }) =>
    post('v1/returnTask/addLog', params),
  applyReturnTask: (params: { task_type: number; courier_no: string; task_desrc: string }) =>
    post('v1/returnTask/add', params),
  confirmReturnTask: (params: WithId) => post('v1/returnTask/completeTask', params),
  cancelReturnTask: (params: WithId) => post('v1/returnTask/delTask', params),
  editReturnTaskOrderId: (params: { id: Id; order_id: Id }) => post('v1/returnTask/setOrderId', params),
}
