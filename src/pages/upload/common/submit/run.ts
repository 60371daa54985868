/** The states of a run and of its shops. */
import type { SourceShop, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../form'
import type { SubmitSteps, UploadCalls } from './steps'
import type { UploadSchedule, UploadTask } from './task'

export const runStatus = { checking: 0, uploading: 1, all: 2, some: -1, none: -2 } as const
export type RunStatus = (typeof runStatus)[keyof typeof runStatus]

/** `unanswered`: the product was sent, and no reply tells whether the shop has it. */
export const shopStatus = {
  waiting: 0,
  resources: 1,
  goods: 2,
  uploaded: 3,
  failed: -1,
  unanswered: -2,
} as const
export type ShopStatus = (typeof shopStatus)[keyof typeof shopStatus]

/** How far the goods have come in one shop. */
export interface ShopRun {
  shop: UploadShop
  upload_status: ShopStatus
  /** What is going on, or why it failed. */
  upload_msg: string
  upload_task?: UploadTask
  upload_schedule: UploadSchedule
  /** Whether the shop held the goods before they were last sent. Undefined where the server doesn't say. */
  had_goods?: boolean
}

/** The goods on their way to a platform's shops. */
export interface Listing {
  submitStatus: RunStatus
  /** The shops of this run. */
  submitShopList: ShopRun[]
  /** Those of the earlier runs too, by the shop's id. */
  runs: Map<string, ShopRun>
  /** What is sent. A page that opens during the run takes it over, with all that was entered. */
  form?: UploadForm
  /** How many pages show it: none once the user has left. */
  pages: number
}

/** What a run works on and with. */
export interface Machine {
  form: UploadForm
  pt_id: number
  steps: SubmitSteps
  calls: UploadCalls
  wait: (milliseconds: number) => Promise<void>
  /** Whether each shop holds the goods by now. */
  loadShops: () => Promise<{ data: SourceShop[] }>
  /** Has the user decide about shops that may hold the goods already, where the server can't tell. */
  maySendAgain: (runs: ShopRun[]) => Promise<boolean>
}

export const countShops = (runs: ShopRun[], status: ShopStatus): number =>
  runs.filter(({ upload_status }) => upload_status === status).length

const endings: [ShopStatus, string][] = [
  [shopStatus.uploaded, '成功'],
  [shopStatus.failed, '失败'],
  [shopStatus.unanswered, '可能已上传，请到上传记录核对'],
]

/** How a run has ended, in a line. */
export const summaryOf = (runs: ShopRun[]): string =>
  '商品上传结束：' +
  endings
    .map(([status, text]) => ({ count: countShops(runs, status), text }))
    .filter(({ count }) => count > 0)
    .map(({ count, text }) => `${count}个店铺${text}`)
    .join('，')
