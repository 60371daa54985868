import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { usePageContext } from '@/platform'

/**
 * Stores a record for the next page and then opens that page, once even after a double tap. If the record can't be stored,
 * the toast shows `failureText`, or else the error's own text.
 */
export function useHandOver(failureText?: string) {
  const page = usePageContext()

  return async (saving: Promise<void>, open: () => unknown, text = failureText): Promise<void> => {
    try {
      await saving
    } catch (thrown) {
      if (!text) return showError(toRequestError(thrown).msg)
      console.error(thrown)
      return showError(text)
    }
    if (page.isTop) open()
  }
}
