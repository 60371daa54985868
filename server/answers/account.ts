/*
 * Answers the calls with which a member reads and changes their own account. Changes are written
 * straight to the `user` object of the call, so the next `getUserInfo` shows them. A new mobile
 * number or email address takes two codes, one sent to the new address and one to a number the
 * account already has.
 */
import { codeType } from '../../src/project/records/user'
import { makeAccounts, mobileOf } from '../data/accounts'
import { makeCodes, NEW_EMAIL } from '../data/codes'
import { favouritesOf } from '../data/favourites'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

/** The account's own details. */
export const account: Group = ({ member }) => {
  member('POST', 'newapi/user/users/getUserInfo', ({ user, state }) => {
    // Fields are picked by name, so a new field of `user` doesn't reach the reply until it is
    // added here. Some change their form: `isActivated` becomes 1 or 0.
    const { id, mobile, email, nickname, qq, image, sellerId, sellerSite, isActivated } = user
    return ok({
      id,
      mobile,
      email,
      nickname,
      qq,
      image,
      sellerId,
      sellerSiteInfo: { site_code: sellerSite },
      isActivatedAccount: isActivated ? 1 : 0,
      goodsColCount: favouritesOf({ user, state }).goods.ids.length,
    })
  })

  member('POST', 'newapi/user/users/setImg', (call) => {
    if (!call.text('imgURL')) refuse('请选择一张图片')
    call.user.image = call.text('imgURL')
    return ok()
  })

  member('POST', 'newapi/user/users/setUserInfo', (call) => {
    // The nickname is the one required field; `qq` is overwritten with whatever the call gives.
    if (!call.text('nickName')) refuse('昵称不能为空')
    call.user.nickname = call.text('nickName')
    call.user.qq = call.text('qq')
    return ok()
  })

  member('POST', 'newapi/user/users/editMobile', (call) => {
    const { user, state } = call
    const mobile = call.text('newMobile')
    if (state.part(makeAccounts).byMobile(mobile)) refuse('该手机号已绑定其他账号')
    // Both codes go into one `use` call, and it comes before the assignment below, because
    // `mobileOf(user)` must still give the old number.
    state
      .part(makeCodes)
      .use(
        { purpose: codeType.leaveMobile, to: mobileOf(user), code: call.text('msgCode'), name: '旧手机' },
        { purpose: codeType.newMobile, to: mobile, code: call.text('newmsgCode'), name: '新手机' },
      )
    user.mobile = mobile
    user.mobileType = call.number('newMobileType')
    return ok()
  })

  member('POST', 'newapi/user/users/setEmail', (call) => {
    const { user, state } = call
    const email = call.text('email')
    // The first code belongs to the new address, the second to the mobile number of the account.
    // The address is stored after both were used.
    state
      .part(makeCodes)
      .use(
        { purpose: NEW_EMAIL, to: email, code: call.text('emailMsgCode'), name: '邮箱' },
        { purpose: codeType.ownMobile, to: mobileOf(user), code: call.text('msgCode'), name: '手机' },
      )
    user.email = email
    return ok()
  })
}
