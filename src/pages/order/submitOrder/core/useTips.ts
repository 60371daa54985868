import { DAY_SECONDS } from '@/common/date'
import { useSheet } from '@/platform'
import { $user } from '@/project/user'

export interface Tip {
  content: string
  /** The key under which "今日不提示" is stored. Without a key the tip has no such checkbox. */
  closeKey?: string
}

/** Returns a function that shows a tip as soon as the one before it is closed. */
export function useTips(): (tip: Tip) => void {
  const openSheet = useSheet()
  let queue = Promise.resolve()

  async function show({ content, closeKey }: Tip): Promise<void> {
    if (closeKey && $user.getCacheTime(closeKey)) return
    let isTicked = false
    await openSheet(
      () => import('../components/SubmitOrderTipsPopup.vue'),
      () => ({ content, allowClose: Boolean(closeKey), onTick: (ticked: boolean) => (isTicked = ticked) }),
    )
    if (isTicked && closeKey) $user.saveCacheTime(closeKey, DAY_SECONDS)
  }

  return (tip) => void (queue = queue.then(() => show(tip)))
}
