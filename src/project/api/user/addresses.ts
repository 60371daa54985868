/** The address book. */
import type { WithId } from '../../records/common'
import { addressShape, type ShippingAddress } from '../../records/user'
import { get, post, reads, toList } from '../calls'
import { changesFirst } from '../changesFirst'

const book = changesFirst()

export const addresses = {
  loadShippingAddressList: () =>
    book
      .load(() => get<{ list: ShippingAddress[] }>('v1/user/colAddress/getList'))
      .then(reads({ list: [addressShape] }))
      .then(({ data }) => toList(data.list)),
  addShippingAddress: (params: Omit<ShippingAddress, 'id'>) => post('v1/user/colAddress/add', params),
  editShippingAddress: (params: ShippingAddress) =>
    book.change(post('v1/user/colAddress/editColAddress', params)),
  deleteShippingAddress: (params: WithId) => post('v1/user/colAddress/del', params),
}
