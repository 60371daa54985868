import { addressesOf } from '../data/addresses'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { receiverOf } from './receiver'

const makeCounter = () => ({ last: 600 })

const asked = (call: MemberCall) =>
  addressesOf(call).find(({ id }) => id === call.number('id')) ?? refuse('地址不存在或已被删除')

const entered = (call: MemberCall) => ({ ...receiverOf(call), is_default: call.number('is_default') })

export const addressBook: Group = ({ member }) => {
  member('GET', 'v1/user/colAddress/getList', (call) => ok({ list: addressesOf(call) }))

  member('POST', 'v1/user/colAddress/add', (call) => {
    addressesOf(call).unshift({ ...entered(call), id: (call.state.part(makeCounter).last += 1) })
    return ok()
  })

  member('POST', 'v1/user/colAddress/editColAddress', (call) => {
    Object.assign(asked(call), entered(call))
    return ok()
  })

  member('POST', 'v1/user/colAddress/del', (call) => {
    const book = addressesOf(call)
    book.splice(book.indexOf(asked(call)), 1)
    return ok()
  })
}
