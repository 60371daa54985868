/*
 * Lets a member read, submit and change one stall application, held in the slot that slotOf
 * returns. Submitting needs an empty slot, and editing needs an application whose id equals
 * open_id. Both build the new application with applicationFrom, which makes its checks before the
 * slot is assigned, so a refused request leaves the old content in place.
 */
import type { ShopOpenApplyItem } from '../../src/project/records/shopApplication'
import { allSites, markets } from '../data/sites'
import { shopTagsOn } from '../data/shops'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

/** This demo account has already applied for a stall, on 杭州. */
const APPLICANT = '13800138001'

/** A record, so that the state can hold "no application". */
type Slot = { application?: ShopOpenApplyItem }
const noApplication = (): Slot => ({})
const demoApplication = (): Slot => ({
  application: {
    id: 71,
    site_id: markets.hangzhou.id,
    shop_image: '',
    shop_name: '初棉女装',
    mobile: APPLICANT,
    qq: '280013800',
    wechat: '',
    lng: 120.205,
    lat: 30.256,
    address: '杭海路四季青服装市场2楼218号',
    tag_list: shopTagsOn(markets.hangzhou.id)
      .slice(0, 2)
      .map(({ id }) => id),
    qy_name: '',
    qy_code: '',
    license_url: '',
  },
})

/**
 * The member whose mobile is APPLICANT gets the demo application, others an empty slot.
 */
const slotOf = ({ user, mine }: MemberCall) =>
  mine(user.mobile === APPLICANT ? demoApplication : noApplication)

function applicationFrom({ params, text, number, list }: MemberCall, id: number): ShopOpenApplyItem {
  if (!allSites().some(({ site_id }) => site_id === number('site_id'))) refuse('站点不存在')
  // A blank text counts as missing, and so does an lng of 0.
  if (!['shop_name', 'mobile', 'qq', 'address'].every(text) || !number('lng')) refuse('请完善档口信息')
  const known = shopTagsOn(number('site_id')).map((tag) => tag.id)
  // Tags are compared as numbers, so "12" matches tag 12. One tag from outside the chosen site
  // refuses the request.
  if (list('tag_list').some((tag) => !known.includes(Number(tag)))) refuse('该站点没有所选的主营类目')
  const { open_id: _id, ...fields } = params
  // The id is written last, so an id among the sent fields cannot replace the one the handler
  // passed.
  return { ...(fields as unknown as ShopOpenApplyItem), id }
}

export const stallApplication: Group = ({ member }) => {
  member('GET', 'v1/seller/getOpenInfo', (call) => ok(slotOf(call).application ?? refuse('您还未申请开店')))

  member('POST', 'v1/seller/saveOpen', (call) => {
    if (slotOf(call).application) refuse('您已提交过入驻申请')
    slotOf(call).application = applicationFrom(call, call.user.id)
    return ok()
  })

  member('POST', 'v1/seller/editOpen', (call) => {
    // An empty slot gives undefined here, which equals no number, so there must be an application
    // to edit.
    if (slotOf(call).application?.id !== call.number('open_id')) refuse('入驻申请不存在')
    slotOf(call).application = applicationFrom(call, call.number('open_id'))
    return ok()
  })
}
