/*
 * Answers with the basic data that other screens build on, open to callers who aren't logged in.
 * Sites come from the shared `state`, while announcements are made anew for each call.
 */
import { makeAnnouncements } from '../data/notices'
import { regions } from '../data/regions'
import { returnAddresses } from '../data/returns'
import { makeSites } from '../data/sites'
import { sizeGroups } from '../data/sizes'
import { counted, ok, refuse } from '../reply'
import type { Group } from '../router'

/** Sites, regions, size groups and announcements. */
export const base: Group = ({ answer }) => {
  answer('POST', 'v1/site/getSiteGroupList', ({ state }) => ok(state.part(makeSites)))
  // The reply holds the sites of the first group, not of all groups; the return addresses below
  // use the same ones.
  answer('POST', 'v1/site/getList', ({ state }) => ok(state.part(makeSites)[0].site))

  answer('GET', 'v1/getRegion', () => ok(regions()))
  answer('POST', 'pt/upGoods/getSpecValueGroup', () => ok(sizeGroups))
  answer('GET', 'v1/refund/getRefundAddressList', ({ state }) =>
    ok(returnAddresses(state.part(makeSites)[0].site)),
  )

  // Rows carry three fields; the rest of an announcement comes from `getNoticeInfo`.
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
