/** How far an upload has come, in all and in each shop. */
import type { Changes } from '@/components/upload/typedFields'
import type { SourceShop, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../form'
import type { SubmitSteps, UploadCalls } from './steps'
import type { UploadedFiles, UploadTask } from './task'

/** `all`: every shop has the goods. `none`: every shop has failed. `some`: any other result of an attempt. */
export const submitStatus = { checking: 0, uploading: 1, all: 2, some: -1, none: -2 } as const
export type SubmitStatus = (typeof submitStatus)[keyof typeof submitStatus]

/**
 * One shop's status. `former`: it has the goods from an earlier attempt, without what the user has changed since.
 * `unanswered`: the goods were sent, but without a reply nobody knows whether the shop has them.
 * `outdated`: it has got them, but without what the user has changed since.
 */
export const uploadStatus = {
  waiting: 0,
  resources: 1,
  goods: 2,
  uploaded: 3,
  former: 4,
  failed: -1,
  unanswered: -2,
  outdated: -3,
} as const
export type UploadStatus = (typeof uploadStatus)[keyof typeof uploadStatus]

/** The upload of the goods to one shop. */
export interface ShopUpload {
  shop: UploadShop
  upload_status: UploadStatus
  /** What is being done, or why it failed. */
  upload_msg: string
  /** The pictures and the video of the latest attempt. */
  upload_task?: UploadTask
  upload_schedule: UploadedFiles
  /** Whether the shop had the goods before they were last sent. Undefined if the server doesn't say. */
  had_goods?: boolean
  /** The products (`productText`) that the shop may have: the last one that it has accepted, or all without a reply. */
  sent: string[]
}

/** The upload of the goods to all shops of a platform, over all attempts. */
export interface UploadProgress {
  submitStatus: SubmitStatus
  /** The shops of the latest attempt. */
  submitShopList: ShopUpload[]
  /** The shops of all attempts, by id. */
  shopUploads: Map<string, ShopUpload>
  /** What the user has typed into the form that was sent. A later page enters it into a form made from present data. */
  typed: Changes
}

/** What the upload needs from outside. */
export interface UploadContext {
  form: UploadForm
  pt_id: number
  steps: SubmitSteps
  calls: UploadCalls
  /** Loads the shops again, to see which of them have the goods. */
  loadShops: () => Promise<{ data: SourceShop[] }>
  /** Asks the user whether to send the goods again to shops that have them already (`outdated`), or may have them. */
  maySendAgain: (shops: ShopUpload[], status: UnclearStatus) => Promise<boolean>
}

export type UnclearStatus = typeof uploadStatus.unanswered | typeof uploadStatus.outdated

export const hasSucceeded = ({ upload_status }: ShopUpload): boolean =>
  upload_status === uploadStatus.uploaded || upload_status === uploadStatus.former

/** An upload to this shop got no reply, and it is still open whether the shop has the goods. */
export const isUnsettled = (shopUpload: ShopUpload): boolean =>
  !hasSucceeded(shopUpload) && shopUpload.sent.length > 0

export const withStatus = (shops: ShopUpload[], status: UploadStatus): ShopUpload[] =>
  shops.filter(({ upload_status }) => upload_status === status)

/** What is being done, or how it has ended. */
export const messageOf = ({ upload_status, upload_msg }: ShopUpload): string =>
  upload_status === uploadStatus.failed ? `上传失败: ${upload_msg}` : upload_msg
