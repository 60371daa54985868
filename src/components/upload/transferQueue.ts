/** Has the image server move pictures: many side by side, with one allowance of failures for all of them. */
import { requestError, toRequestError } from '@/common/errors'

export const transferStatus = { waiting: 0, sending: 1, done: 2, failed: -1 } as const

export interface Transfer {
  /** Its address in the form. */
  image: string
  status: (typeof transferStatus)[keyof typeof transferStatus]
  /** Its address at the destination; empty until it is there. */
  upload_url: string
  /** Why it failed for good. */
  msg: string
}

export type Wait = (milliseconds: number) => Promise<void>

/** Pictures in flight, and the milliseconds before a finished one's place is taken: they spare the image server. */
const WINDOW = 15
const PAUSE = 100
/** So many failures of an attempt are repeated; every further one is final. */
const MAX_FAIL_COUNT = 10

export const notYetSent = { status: transferStatus.waiting, upload_url: '', msg: '' } as const

export const isWaiting = ({ status }: Transfer): boolean => status === transferStatus.waiting
export const hasFailed = ({ status }: Transfer): boolean => status === transferStatus.failed

export const transferName = (prefix: string, position: number): string =>
  `${prefix}-${String(position).padStart(2, '0')}`

export const waitByClock: Wait = (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** A reply without an address is a failure like any other. */
export function presentAddress<Address>(address: Address | undefined): Address {
  if (!address) throw requestError('平台未返回文件地址')
  return address
}

/** Fails in the words of the first picture that has. */
export function demandPictures(pictures: Transfer[]): void {
  const missing = pictures.find(hasFailed)
  if (missing) throw requestError(`图片上传失败:${missing.msg}`)
}

/** The transfers of one attempt. What has arrived joins `arrived`, which outlives the attempt. */
export function createTransferQueue(attempt: { upload_fail_count: number }, wait: Wait) {
  async function retrying<Result>(send: () => Promise<Result>): Promise<Result> {
    for (;;) {
      try {
        return await send()
      } catch (thrown) {
        attempt.upload_fail_count += 1
        if (attempt.upload_fail_count > MAX_FAIL_COUNT) throw thrown
      }
    }
  }

  /** Never rejects: the item tells how it went. */
  async function transfer<Item extends Transfer>(
    item: Item,
    arrived: Item[],
    send: (item: Item) => Promise<void>,
  ) {
    item.status = transferStatus.sending
    try {
      await send(item)
      item.status = transferStatus.done
      arrived.push(item)
    } catch (thrown) {
      item.status = transferStatus.failed
      item.msg = toRequestError(thrown).msg
    }
  }

  /** Those of the items that are waiting, in their order. */
  async function transferAll<Item extends Transfer>(
    items: Item[],
    arrived: Item[],
    send: (item: Item) => Promise<void>,
  ) {
    const queue = items.filter(isWaiting)
    async function workOffQueue(): Promise<void> {
      for (let item = queue.shift(); item; item = queue.shift()) {
        await transfer(item, arrived, send)
        await wait(PAUSE)
      }
    }
    await Promise.all(Array.from({ length: WINDOW }, workOffQueue))
  }

  return { retrying, transfer, transferAll }
}

/** What an attempt says while it moves the pictures, while it sends the goods, and after that. */
export const transferTexts = {
  waiting: '等待上传。。。',
  resources: '正在等待资源上传，请耐心等待。。。',
  goods: '图片上传完毕，正在上传商品信息。。。',
  uploaded: '上传成功！',
}
