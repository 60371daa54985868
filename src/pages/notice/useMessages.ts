import { reactive } from 'vue'
import { usePage } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import type { MessageItem, MessageType } from '@/project/records/notice'

/** The messages of one type, and which of them are unread. */
export function useMessages(msg_type: MessageType) {
  const list = usePagedList(usePage(), ({ pageNo, pageSize }) =>
    $api.user.loadNoticeList({ page: pageNo, limit: pageSize, msg_type }),
  )
  list.reload()

  /** Messages marked as read on this page: rows that were requested before still say unread. */
  const readIds = reactive(new Set<Id>())
  const isUnread = ({ id, is_read }: MessageItem): boolean => is_read === 0 && !readIds.has(id)

  function markRead(message: MessageItem): void {
    if (!isUnread(message)) return
    $api.user.readNotice({ msg_id: [message.id] }).then(
      () => readIds.add(message.id),
      // Ignored: the message stays unread, and the next tap tries again.
      () => {},
    )
  }

  return { list, isUnread, markRead }
}
