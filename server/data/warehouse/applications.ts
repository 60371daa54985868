/** Functions for stock-in and stock-out applications. */
import { refuse } from '../../reply'
import type { MemberCall } from '../../router'
import { atSite } from './site'

/** `status` */
export const stages = { revoked: -1, submitted: 0, waiting: 1, atWork: 2, partly: 3, done: 4 } as const
export type Stage = (typeof stages)[keyof typeof stages]

export interface Application {
  id: number
  site: string
  supplierId: number
  stage: Stage
  note: string
}

export const findApplication = <One extends Application>(call: MemberCall, all: One[]) =>
  atSite(call, all).find(({ id }) => id === call.number('id')) ?? refuse('申请不存在')

/** Refuses if the application was revoked or the warehouse has started to work on it. */
export function findOpenApplication<One extends Application>(call: MemberCall, all: One[]) {
  const one = findApplication(call, all)
  return one.stage === stages.submitted || one.stage === stages.waiting ? one : refuse('当前状态不可操作')
}
