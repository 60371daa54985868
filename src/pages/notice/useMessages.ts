import { reactive } from 'vue'
import { usePage } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import type { MessageItem, MessageType } from '@/project/records/notice'

/** The list of one type of messages, with their read marks. */
export function useMessages(msg_type: MessageType) {
  const list = usePagedList(usePage(), ({ pageNo, pageSize }) =>
    $api.user.loadNoticeList({ page: pageNo, limit: pageSize, msg_type }),
  )
  list.reload()

  /** Kept beside the rows, so that a list that was asked for before the mark arrived brings no dot back. */
  const marked = reactive(new Set<Id>())
  const isUnread = ({ id, is_read }: MessageItem): boolean => is_read === 0 && !marked.has(id)

  function markRead(message: MessageItem): void {
    if (!isUnread(message)) return
    $api.user.readNotice({ msg_id: [message.id] }).then(
      () => marked.add(message.id),
      // The dot stays, and the next tap tries again.
      () => {},
    )
  }

  return { list, isUnread, markRead }
}
