/*
 * Keeps a member's address book. The calls work directly on the list that `addressesOf` gives for
 * the caller, so a change shows in the next `getList`.
 */
import { addressesOf } from '../data/addresses'
import { byId, remove } from '../data/lists'
import { counter } from '../data/owner'
import { ok } from '../reply'
import type { Group, MemberCall } from '../router'
import { receiverOf } from './receiver'

const nextId = counter(600)

/**
 * Searches just the caller's own addresses, so another member's id isn't found.
 */
const requestedAddress = (call: MemberCall) =>
  byId(addressesOf(call), call.number('id'), '地址不存在或已被删除')

const addressFrom = (call: MemberCall) => ({ ...receiverOf(call), is_default: call.number('is_default') })

export const addressBook: Group = ({ member }) => {
  member('GET', 'v1/user/colAddress/getList', (call) => ok({ list: addressesOf(call) }))

  member('POST', 'v1/user/colAddress/add', (call) => {
    // New addresses go to the front of the list.
    addressesOf(call).unshift({ ...addressFrom(call), id: nextId(call) })
    return ok()
  })

  member('POST', 'v1/user/colAddress/editColAddress', (call) => {
    // Changes the stored object in place, so the address keeps its position in the list.
    Object.assign(requestedAddress(call), addressFrom(call))
    return ok()
  })

  member('POST', 'v1/user/colAddress/del', (call) => {
    remove(addressesOf(call), requestedAddress(call))
    return ok()
  })
}
