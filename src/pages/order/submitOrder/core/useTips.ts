import { DAY_SECONDS } from '@/common/date'
import { useSheet } from '@/platform'
import { $user } from '@/project/user'

export interface Tip {
  content: string
  /** The name under which "今日不提示" silences it. A tip without one offers no such tick. */
  closeKey?: string
}

/** Notices that a page shows one after another. A silenced one is left out. */
export function useTips(): (tip: Tip) => void {
  const openSheet = useSheet()
  let queue = Promise.resolve()

  async function show({ content, closeKey }: Tip): Promise<void> {
    if (closeKey && $user.getCacheTime(closeKey)) return
    let silence = false
    await openSheet(
      () => import('../components/SubmitOrderTipsPopup.vue'),
      () => ({ content, allowClose: Boolean(closeKey), onTick: (ticked: boolean) => (silence = ticked) }),
    )
    if (silence && closeKey) $user.saveCacheTime(closeKey, DAY_SECONDS)
  }

  return (tip) => void (queue = queue.then(() => show(tip)))
}
