import type { ListQuery, Rows, Total } from '../../records/common'
import {
  type CloudFundsItem,
  cloudFundsShape,
  transferDirection,
  type TransferDirection,
} from '../../records/warehouse'
import { ask, pagedRows, post, reads } from '../calls'

const FAMILY = 'v1/erpUserCloudFlows'

export const warehouseFunds = {
  loadCloudFundsRecordList: (params: ListQuery) =>
    ask<Rows<CloudFundsItem>, Total>(`${FAMILY}/getList`, params)
      .then(reads({ data: [cloudFundsShape] }))
      .then(pagedRows),
  /** Moves an amount in yuan between the wallet and the cloud balance. */
  cloudFundsTransfer: (params: { amount: number }, direction: TransferDirection) =>
    post(`${FAMILY}/${direction === transferDirection.in ? 'addCloudBalance' : 'decCloudBalance'}`, params),
}
