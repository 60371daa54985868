import { makeAnnouncements } from '../data/notices'
import { counted, ok, refuse } from '../reply'
import type { Group } from '../router'

/** The platform's announcements. */
export const announcements: Group = ({ answer }) => {
  answer('GET', 'v1/getNoticeList', (call) =>
    counted(
      makeAnnouncements().map(({ id, title, create_time }) => ({ id, title, create_time })),
      call,
    ),
  )
  answer('GET', 'v1/getNoticeInfo', ({ number }) =>
    ok(makeAnnouncements().find(({ id }) => id === number('id')) ?? refuse('公告不存在')),
  )
}
