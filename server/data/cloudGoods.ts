/*
 * Builds the cloud libraries of a user, with the goods in them and the tasks that bring goods to
 * shops. `cloudOf` asks the owner's state for the user's part and passes the function that fills
 * it: sample data for the demo account, no libraries or tasks for others. Goods refer to their
 * library by `libraryId`, and a task holds the cloud goods entry itself.
 */
import { cloudTaskStatus } from '../../src/project/records/cloudGoods'
import { DAY, HOUR, now } from './clock'
import { findGoods, type Goods } from './goods'
import { demoShops } from './outsideShops'
import { DEMO_ID, type Owner } from './owner'

export interface Library {
  id: number
  title: string
  isOwn: boolean
  shareCode: string
  createdAt: number
  updatedAt: number
}

export interface CloudGoods {
  id: number
  libraryId: number
  goods: Goods
  isMarked: boolean
  remark: string
  createdAt: number
}

export interface CloudTask {
  id: number
  item: CloudGoods
  /** The shop's id on its platform. */
  shopId: number
  status: number
  error: string
  createdAt: number
}

export const newLibrary = (id: number, title: string, own?: Partial<Library>): Library => ({
  id,
  title,
  isOwn: true,
  shareCode: '',
  createdAt: now(),
  updatedAt: now(),
  ...own,
})

/**
 * The same number counts as days and as hours: `aged(60)` was created 60 days ago and updated 60
 * hours ago.
 */
const aged = (days: number) => ({ createdAt: now() - days * DAY, updatedAt: now() - days * HOUR })

/** Libraries that other users share. Adding one needs its share code. */
export const sharedLibraries = () => [
  newLibrary(3, '沙河爆款精选', { isOwn: false, shareCode: 'SH8K2M', ...aged(90) }),
  newLibrary(4, '杭州原创女装', { isOwn: false, shareCode: 'HZ5T7Q', ...aged(45) }),
]

/**
 * Goods ids run on from `firstGoods` and all have to exist. Library 3 gets the entry ids 3001 to
 * 3004, so libraries don't collide up to 1000 entries.
 */
const goodsIn = (libraryId: number, firstGoods: number, count: number): CloudGoods[] =>
  Array.from({ length: count }, (_, index) => ({
    id: libraryId * 1000 + index + 1,
    libraryId,
    goods: findGoods(firstGoods + index)!,
    isMarked: index % 5 === 1,
    remark: index === 1 ? '周末上新，先传抖音' : '',
    createdAt: now() - (index + 1) * DAY,
  }))

/** `goods` includes those of the shared libraries, which are shown once the user has added the library. */
const emptyCloud = () => ({
  libraries: [] as Library[],
  goods: [...goodsIn(3, 10031, 4), ...goodsIn(4, 20001, 3)],
  tasks: [] as CloudTask[],
  lastId: 100,
})

function demoCloud() {
  const cloud = emptyCloud()
  cloud.libraries.push(
    newLibrary(1, '秋冬主推', { shareCode: 'QD3F9A', ...aged(60) }),
    newLibrary(2, '待选款', aged(20)),
    sharedLibraries()[0],
  )
  // Goes in front because the tasks below take the first four entries, which are then 1001 to 1004
  // of library 1.
  cloud.goods.unshift(...goodsIn(1, 10001, 23), ...goodsIn(2, 20007, 2))
  // At least one shop has to remain, or the lookup by remainder below fails.
  const shops = demoShops().filter(({ id }) => id === 21 || id === 41)
  const { created, waiting, succeeded, failed } = cloudTaskStatus
  cloud.tasks = [waiting, failed, created, succeeded].map((status, index) => ({
    id: index + 1,
    item: cloud.goods[index],
    shopId: shops[index % shops.length].shop_id,
    status,
    error: status === failed ? '商品主图不符合平台要求' : '',
    createdAt: now() - (index + 1) * HOUR,
  }))
  return cloud
}

export const cloudOf = ({ user, state }: Owner) =>
  state.part(user.id === DEMO_ID ? demoCloud : emptyCloud, user.id)
