import { uploadTaskStatus } from '../../src/project/records/uploadRecord'
import { DAY, HOUR, now } from './clock'
import { findGoods, type Goods } from './goods'
import { type Owner, ownList } from './owner'

/** Records that market goods were listed in an outside shop. */
export interface UploadRecord {
  id: number
  goods: Goods
  /** `id` of the outside shop. */
  shopId: number
  createdAt: number
  byTask?: boolean
  isOffSale?: boolean
  /** Unread notice: 1 the market goods were taken off sale, 2 their price changed. */
  notice?: number
  /** State of a notice about goods taken off sale: 1 waiting, 2 handled. */
  dealStatus?: number
  remark?: string
  /** The reason why the platform refuses to take the goods off sale. */
  lockedBy?: string
}

const record = (
  id: number,
  goodsId: number,
  shopId: number,
  days: number,
  own?: Partial<UploadRecord>,
): UploadRecord => ({
  id,
  goods: findGoods(goodsId)!,
  shopId,
  createdAt: now() - days * DAY,
  ...own,
})

export const uploadRecordsOf = ownList(() => [
  record(9002, 10010, 41, 3),
  record(9001, 10007, 11, 9, { notice: 2 }),
  record(8906, 10004, 11, 12, { notice: 1, dealStatus: 1, byTask: true }),
  record(8905, 10011, 11, 15, { remark: '活动款', lockedBy: '商品正在参加平台活动，无法下架' }),
  record(8904, 10012, 11, 21, { isOffSale: true, byTask: true }),
  record(8903, 10004, 21, 26, { isOffSale: true, dealStatus: 2 }),
  record(8902, 10013, 21, 33, { byTask: true }),
  record(8901, 10014, 23, 40),
])

export const uploadTaskType = { daily: 1, added: 2 }

/** Goods that the server lists without an upload form. */
export interface UploadTask {
  goods: Goods
  shopId: number
  type: number
  status: number
  /** 0 before it has run. */
  ranAt: number
  error?: string
}

export const uploadTasksOf = ownList((): UploadTask[] => {
  const task = (
    goodsId: number,
    shopId: number,
    type: number,
    status: number,
    ranAt: number,
  ): UploadTask => ({
    goods: findGoods(goodsId)!,
    shopId,
    type,
    status,
    ranAt,
  })
  return [
    task(10015, 11, uploadTaskType.daily, uploadTaskStatus.notStarted, 0),
    {
      ...task(10016, 12, uploadTaskType.added, uploadTaskStatus.failed, now() - 5 * HOUR),
      error: '店铺没有可用的运费模板',
    },
    task(10004, 11, uploadTaskType.daily, uploadTaskStatus.done, now() - 12 * DAY),
    task(10012, 11, uploadTaskType.added, uploadTaskStatus.done, now() - 21 * DAY),
    task(10013, 21, uploadTaskType.daily, uploadTaskStatus.done, now() - 33 * DAY),
  ]
})

/** Adds an upload record and returns its id. */
export function recordUpload(owner: Owner, upload: Pick<UploadRecord, 'goods' | 'shopId' | 'byTask'>) {
  const records = uploadRecordsOf(owner)
  const id = Math.max(9000, ...records.map((one) => one.id)) + 1
  records.unshift({ ...upload, id, createdAt: now() })
  return id
}

/** For tasks that the user adds: this server runs them at once. */
export function uploadByTask(owner: Owner, goods: Goods, shopId: number) {
  recordUpload(owner, { goods, shopId, byTask: true })
  uploadTasksOf(owner).unshift({
    goods,
    shopId,
    type: uploadTaskType.added,
    status: uploadTaskStatus.done,
    ranAt: now(),
  })
}
