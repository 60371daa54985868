/** The states of a run and of its shops. */
import type { UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../form'
import type { SubmitSteps, UploadCalls } from './steps'
import type { UploadSchedule, UploadTask } from './task'

export const runStatus = { checking: 0, uploading: 1, all: 2, some: -1, none: -2 } as const
export type RunStatus = (typeof runStatus)[keyof typeof runStatus]

export const shopStatus = { waiting: 0, resources: 1, goods: 2, uploaded: 3, failed: -1 } as const
export type ShopStatus = (typeof shopStatus)[keyof typeof shopStatus]

/** How far the goods have come in one shop. It lasts as long as the page. */
export interface ShopRun {
  shop: UploadShop
  upload_status: ShopStatus
  /** What is going on, or why it failed. */
  upload_msg: string
  upload_task?: UploadTask
  upload_schedule: UploadSchedule
}

/** What a run works on and with. */
export interface Machine {
  form: UploadForm
  pt_id: number
  steps: SubmitSteps
  calls: UploadCalls
  wait: (milliseconds: number) => Promise<void>
}
