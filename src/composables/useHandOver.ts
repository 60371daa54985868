import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { usePageContext } from '@/platform'

/**
 * Leaves a record for the next page, then opens that: once, even after two quick taps. `failure` is the toast when
 * the record can't be stored.
 */
export function useHandOver(usualFailure?: string) {
  const { isTop } = usePageContext()

  return async (saving: Promise<void>, open: () => unknown, failure = usualFailure): Promise<void> => {
    try {
      await saving
    } catch (thrown) {
      return showError(failure ?? toRequestError(thrown).msg)
    }
    if (isTop.value) open()
  }
}
