import { useSheet } from '@/platform'
import type { ConfigExplanation } from '@/project/records/orderConfigOptions'

/** Returns a function that shows what an option of an order means. An explanation without a title is not shown. */
export function useExplanation(): (explanation: ConfigExplanation) => void {
  const openSheet = useSheet()
  return ({ title, content }) => {
    if (!title) return
    void openSheet(
      () => import('@/components/zrview-ui/components/zr-explain-popup/zr-explain-popup.vue'),
      () => ({ title, content, type: 'rich-text' }),
    )
  }
}
