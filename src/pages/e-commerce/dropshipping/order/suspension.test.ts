import { expect, test } from 'vitest'
import { requestError, type Outcome } from '@/common/errors'
import { suspensionResult } from './suspension'

const outcome = (kind: Outcome<undefined>['kind']): Outcome<undefined> =>
  kind === 'done' ? { kind, reply: undefined } : { kind, error: requestError(kind) }

test.each<[Outcome<undefined>['kind'][], ReturnType<typeof suspensionResult>]>([
  [['done', 'done'], { text: '订单挂起成功，可通过筛选查看！', isError: false, needsRefresh: false }],
  [['done', 'refused'], { text: '该订单内部分订单挂起成功！', isError: false, needsRefresh: true }],
  [['refused', 'refused'], { text: '订单挂起失败：refused', isError: true, needsRefresh: false }],
  [['done', 'unknown', 'refused'], { text: 'unknown', isError: true, needsRefresh: true }],
])('suspending orders with the outcomes %j', (kinds, expected) => {
  expect(suspensionResult(kinds.map(outcome))).toEqual(expected)
})
