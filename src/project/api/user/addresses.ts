/** The address book. */
import type { WithId } from '../../records/common'
import type { ShippingAddress } from '../../records/user'
import { get, post } from '../calls'

export const addresses = {
  /** The whole book at once, whatever the paging list asks for. */
  loadShippingAddressList: (_params?: object) =>
    get<{ list: ShippingAddress[] }>('v1/user/colAddress/getList'),
  addShippingAddress: (params: Omit<ShippingAddress, 'id'>) => post('v1/user/colAddress/add', params),
  editShippingAddress: (params: ShippingAddress) => post('v1/user/colAddress/editColAddress', params),
  deleteShippingAddress: (params: WithId) => post('v1/user/colAddress/del', params),
}
