import { makeOrderNotices } from '../data/notices'
import { siteInfo } from '../data/sites'
import { ok, paged } from '../reply'
import type { Group } from '../router'

/** The notices about orders that wait for the user. */
export const orderNotices: Group = ({ member }) => {
  member('POST', 'v1/orderNotice/getList', (call) => {
    const { mine, text } = call
    const rows = mine(makeOrderNotices).filter(
      ({ check_status, notice_type }) =>
        ['', String(check_status)].includes(text('check_status')) &&
        ['', String(notice_type)].includes(text('notice_type')),
    )
    return paged(
      rows.map((row) => ({ ...row, site_info: siteInfo('www') })),
      call,
    )
  })

  member('POST', 'v1/orderNotice/setCheckStatus', ({ mine, list, number }) => {
    const ids = list('id').map(Number)
    for (const notice of mine(makeOrderNotices))
      if (ids.includes(notice.id))
        Object.assign(notice, { check_status: number('check_status'), check_status_text: '已处理' })
    return ok()
  })
}
