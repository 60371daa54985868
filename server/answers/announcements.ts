/*
 * Serves announcements in two steps: a paged list with title and time, then the full record of one
 * by its id.
 */
import { byId } from '../data/lists'
import { makeAnnouncements } from '../data/notices'
import { counted, ok } from '../reply'
import type { Group } from '../router'

/** The platform's announcements. */
export const announcements: Group = ({ answer }) => {
  answer('GET', 'v1/getNoticeList', (call) =>
    counted(
      makeAnnouncements().map(({ id, title, create_time }) => ({ id, title, create_time })),
      call,
    ),
  )
  answer('GET', 'v1/getNoticeInfo', ({ number }) => ok(byId(makeAnnouncements(), number('id'), '公告不存在')))
}
