/*
 * Handles members' applications to have hang tags stored: listing, adding, editing, deleting,
 * paying and withdrawing. An application starts unpaid; paying takes the fee from the wallet and
 * cancelling a paid one gives it back. All changes after the start go through `change`, which lets
 * an action run only in the states named for it. No action here leads to `stocked`, which only a
 * demo entry has.
 */
import { DAY, now, timeText } from '../data/clock'
import { hangTagsOf, tagPicture } from '../data/hangTags'
import { byId, remove } from '../data/lists'
import { ownList } from '../data/owner'
import { allSites, siteInfo } from '../data/sites'
import { walletChange } from '../data/wallet'
import { matching } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

/** Fen. */
const PRICE_PER_TAG = 10
/**
 * The smallest count accepted: 10 passes, 9 is refused.
 */
const MIN_COUNT = 10

/** The fields with an application's state in replies. */
const states = {
  unpaid: { status: 0, pay_status: 0, status_text: '待支付' },
  paid: { status: 1, pay_status: 1, status_text: '待入库' },
  stocked: { status: 2, pay_status: 1, status_text: '已入库' },
  withdrawn: { status: -1, pay_status: 2, status_text: '已撤销' },
}

interface Application {
  id: number
  site: string
  name: string
  count: number
  state: keyof typeof states
  posting: { image_url: string; courier_no: string; wp_name: string; remark: string }
  createdAt: number
  changedAt: number
}

/**
 * The age follows from the id: 304 is 3 days old, 301 is 12. Each demo entry changed one day after
 * its creation, and only those with an even id have a remark.
 */
function demo(
  id: number,
  site: string,
  name: string,
  count: number,
  state: Application['state'],
): Application {
  const posting = {
    image_url: tagPicture(),
    courier_no: `7531208846${id}`,
    wp_name: '中通快递',
    remark: id % 2 ? '' : '请挂在领口',
  }
  const createdAt = now() - (305 - id) * 3 * DAY
  return { id, site, name, count, state, posting, createdAt, changedAt: createdAt + DAY }
}

const applicationsOf = ownList(() => [
  demo(304, 'www', '晓家童装', 150, 'unpaid'),
  demo(303, 'www', 'CHENXIAO 轻奢', 300, 'paid'),
  demo(302, 'www', '晓晓女装', 200, 'stocked'),
  demo(301, 'yw', '陈晓好物', 50, 'withdrawn'),
])

/**
 * In fen: 150 tags cost 1500, which is 15 yuan. `pay_amount` goes out in this unit, undivided.
 */
const feeOf = ({ count }: Application) => count * PRICE_PER_TAG

const record = (one: Application) => ({
  id: one.id,
  brand_name: one.name,
  site_id: siteInfo(one.site).id,
  site_info: siteInfo(one.site),
  apply_num: one.count,
  pay_amount: feeOf(one),
  warehous_num: one.state === 'stocked' ? one.count : 0,
  ...states[one.state],
  ...one.posting,
  create_time: timeText(one.createdAt),
  update_time: timeText(one.changedAt),
})

/**
 * Picture, parcel number and courier are required; the remark may be empty.
 */
function postingOf({ text }: MemberCall): Application['posting'] {
  const posting = { image_url: text('image_url'), courier_no: text('courier_no'), wp_name: text('wp_name') }
  return Object.values(posting).every(Boolean)
    ? { ...posting, remark: text('remark') }
    : refuse('请完善寄出信息')
}

export const hangTagApplications: Group = ({ member }) => {
  member('POST', 'v1/erpOrderBrandApply/getList', (call) => {
    // Records are made before filtering, because the filters go by the names of reply fields. A
    // `site_id` of 0 takes all sites.
    const found = applicationsOf(call)
      .map(record)
      .filter(matching(call, ['pay_status'], ['brand_name']))
      .filter(({ site_id }) => [0, site_id].includes(call.number('site_id')))
    return paged(found, call)
  })

  member('POST', 'v1/erpOrderBrandApply/add', (call) => {
    const { text, number } = call
    const site =
      allSites().find(({ site_id }) => site_id === number('site_id'))?.site_code ?? refuse('站点不存在')
    const tagId = number('order_brand_label_id')
    // An application without a tag id skips this. A tag that isn't among the member's own has no
    // site, so it is refused with the same message.
    if (tagId && hangTagsOf(call).find(({ id }) => id === tagId)?.site !== site) refuse('该吊牌不在所选站点')
    if (!text('brand_name') || number('apply_num') < MIN_COUNT) refuse('请完善吊牌信息')
    const all = applicationsOf(call)
    // Goes by the highest id, not by the length, since deletions would make the length repeat an
    // id still in use. The floor of 400 keeps new ids above the demo entries, so the first is 401.
    const id = Math.max(400, ...all.map((one) => one.id)) + 1
    const times = { createdAt: now(), changedAt: now() }
    // `postingOf` runs while the object is being built, so incomplete posting details are refused
    // before the list changes.
    all.unshift({
      id,
      site,
      name: text('brand_name'),
      count: number('apply_num'),
      state: 'unpaid',
      posting: postingOf(call),
      ...times,
    })
    // `unshift` has just put the new application first.
    return ok({ id, pay_amount: feeOf(all[0]) })
  })

  // Registers one action on an existing application. The state is checked before `apply` runs, and
  // the time of change is set only after it succeeds.
  const change = (
    path: string,
    from: Application['state'][],
    apply: (one: Application, call: MemberCall) => void,
  ) =>
    member('POST', `v1/erpOrderBrandApply/${path}`, (call) => {
      const one = byId(applicationsOf(call), call.number('id'), '申请不存在')
      if (!from.includes(one.state)) refuse(`申请${states[one.state].status_text}，不能进行该操作`)
      apply(one, call)
      one.changedAt = now()
      return ok()
    })

  change('edit', ['unpaid', 'paid'], (one, call) => (one.posting = postingOf(call)))
  // Only unpaid applications can be deleted, so there is never a fee to give back here.
  change('del', ['unpaid'], (one, call) => remove(applicationsOf(call), one))
  change('doPay', ['unpaid'], (one, { user }) => {
    // Booked before the state changes: if the booking throws, the application stays unpaid.
    // Application 401 is booked under `DP401`.
    user.wallet.book(walletChange.fee, -feeOf(one), `DP${one.id}`)
    one.state = 'paid'
  })
  change('cancel', ['paid'], (one, { user }) => {
    // Equals the amount paid, because editing changes only the posting details and never the
    // count.
    user.wallet.book(walletChange.feeBack, feeOf(one), `DP${one.id}`)
    one.state = 'withdrawn'
  })
}
