/**
 * Has the image server copy pictures and videos to where they are needed: a shop's storage or the user's picture space.
 * Several are copied at once. All transfers of an attempt share one limit of failed requests.
 */
import { requestError, toRequestError } from '@/common/errors'

export const transferStatus = { waiting: 0, sending: 1, done: 2, failed: -1 } as const

export interface Transfer {
  /** The picture's address in the form. */
  image: string
  status: (typeof transferStatus)[keyof typeof transferStatus]
  /** Its address after the transfer; empty before. */
  upload_url: string
  /** Why the transfer failed. */
  msg: string
}

/** Pictures that are copied at once, and the pause before the next one starts. Both spare the image server. */
const AT_ONCE = 15
const PAUSE_MS = 100
/** After this many failed requests in an attempt, nothing is retried any more. */
const MAX_FAIL_COUNT = 10

export const notYetSent = { status: transferStatus.waiting, upload_url: '', msg: '' } as const

export const isWaiting = ({ status }: Transfer): boolean => status === transferStatus.waiting
export const hasFailed = ({ status }: Transfer): boolean => status === transferStatus.failed

export const transferName = (prefix: string, position: number): string =>
  `${prefix}-${String(position).padStart(2, '0')}`

const pause = () => new Promise((resolve) => setTimeout(resolve, PAUSE_MS))

/** The address in a reply. A reply without one counts as a failure. */
export function requireAddress<Address>(address: Address | undefined): Address {
  if (!address) throw requestError('平台未返回文件地址')
  return address
}

/** Throws the reason if one of the pictures has failed. */
export function requirePictures(pictures: Transfer[]): void {
  const missing = pictures.find(hasFailed)
  if (missing) throw requestError(`图片上传失败:${missing.msg}`)
}

/**
 * The transfers of one attempt. What has been copied is added to `uploaded`, which is kept for the next attempt.
 * The attempt counts its failed requests in `upload_fail_count`.
 */
export function createTransferQueue(attempt: { upload_fail_count: number }) {
  async function withRetries<Result>(send: () => Promise<Result>): Promise<Result> {
    for (;;) {
      try {
        return await send()
      } catch (thrown) {
        attempt.upload_fail_count += 1
        if (attempt.upload_fail_count > MAX_FAIL_COUNT) throw thrown
      }
    }
  }

  /** Never rejects: the item's `status` and `msg` tell whether it has failed. */
  async function transfer<Item extends Transfer>(
    item: Item,
    uploaded: Item[],
    send: (item: Item) => Promise<void>,
  ) {
    item.status = transferStatus.sending
    try {
      await send(item)
      item.status = transferStatus.done
      uploaded.push(item)
    } catch (thrown) {
      item.status = transferStatus.failed
      item.msg = toRequestError(thrown).msg
    }
  }

  /** Transfers the items that are still waiting, in their order. */
  async function transferAll<Item extends Transfer>(
    items: Item[],
    uploaded: Item[],
    send: (item: Item) => Promise<void>,
  ) {
    const queue = items.filter(isWaiting)
    async function workOffQueue(): Promise<void> {
      for (let item = queue.shift(); item; item = queue.shift()) {
        await transfer(item, uploaded, send)
        await pause()
      }
    }
    await Promise.all(Array.from({ length: AT_ONCE }, workOffQueue))
  }

  return { withRetries, transfer, transferAll }
}

/** Progress texts of an attempt. */
export const transferTexts = {
  waiting: '等待上传。。。',
  resources: '正在等待资源上传，请耐心等待。。。',
  goods: '图片上传完毕，正在上传商品信息。。。',
  uploaded: '上传成功！',
}
