import type { Outcome } from '@/common/errors'

export interface SuspensionResult {
  text: string
  isError: boolean
  /** Some of the orders may still be as they were, so the list has to load again. */
  needsRefresh: boolean
}

/** What to tell the seller after a row's orders were suspended or resumed, with one request each. */
export function suspensionResult(outcomes: Outcome<unknown>[]): SuspensionResult {
  const failures = outcomes.flatMap((outcome) => (outcome.kind === 'done' ? [] : outcome))
  const unknown = failures.find(({ kind }) => kind === 'unknown')
  if (unknown) return { text: unknown.error.msg, isError: true, needsRefresh: true }
  if (failures.length === outcomes.length)
    return {
      text: `订单挂起失败：${failures.at(-1)?.error.msg ?? ''}`,
      isError: true,
      needsRefresh: false,
    }
  return failures.length
    ? { text: '该订单内部分订单挂起成功！', isError: false, needsRefresh: true }
    : { text: '订单挂起成功，可通过筛选查看！', isError: false, needsRefresh: false }
}
