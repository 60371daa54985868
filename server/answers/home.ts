import { activities, activityRecord } from '../data/activities'
import { categoriesOf, categoryTree } from '../data/categories'
import { homeOf } from '../data/home'
import { byId } from '../data/lists'
import { siteInfo } from '../data/sites'
import { ok, refuse } from '../reply'
import type { Call, Group } from '../router'

/** How stalls replied to invitations, by the activity's id. */
const makeSignUps = () => new Map<number, 'joined' | 'declined'>()

/** The content of the home tab, the categories and the activities of a site. */
export const home: Group = ({ answer }) => {
  answer('GET', 'v1/getIndexCache', ({ site }) => ok(homeOf(site)))
  answer('GET', 'v1/getCateList', ({ site }) => ok(categoryTree(categoriesOf(site))))

  answer('GET', 'v1/sellerActivity/getInfo', ({ number, site }) => {
    const activity = byId(activities, number('id'), '活动不存在或已结束')
    return ok(activityRecord(activity, siteInfo(site).site_code))
  })

  // Opened from a link in an invitation. Its signature replaces the login.
  const signed = (call: Call) => {
    if (!call.text('str') || !call.text('sign')) refuse('链接已失效，请从通知重新进入')
    return call.state.part(makeSignUps)
  }
  answer('POST', 'sellerSign/sellerActivity/getInfo', (call) => {
    const id = call.number('id')
    return ok({ id, is_join: Number(signed(call).get(id) === 'joined') })
  })
  answer('POST', 'sellerSign/sellerActivity/joinActivity', (call) => {
    signed(call).set(call.number('id'), 'joined')
    return ok()
  })
  answer('POST', 'sellerSign/sellerActivity/outActivity', (call) => {
    signed(call).delete(call.number('id'))
    return ok()
  })
  answer('POST', 'sellerSign/sellerActivity/noJoinActivity', (call) => {
    signed(call).set(call.number('id'), 'declined')
    return ok()
  })
}
