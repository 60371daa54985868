/*
 * Plays the cloud service that holds a member's goods libraries. Everything of a member lies in
 * one object from `cloudOf`: libraries, goods, tasks and `lastId`, the counter that new libraries,
 * share codes and tasks have in common. Goods point to their library by id, and tasks hold the
 * goods item itself. The handlers change these lists in place, so the next list call shows the
 * result.
 */
import { cloudTaskStatus } from '../../src/project/records/cloudGoods'
import { now } from '../data/clock'
import { type CloudGoods, cloudOf, newLibrary, sharedLibraries } from '../data/cloudGoods'
import { categoryPath, thumbOf } from '../data/goods'
import { byId, remove } from '../data/lists'
import { shopByPlatformId, shopStatus } from '../data/outsideShops'
import { siteInfo } from '../data/sites'
import { allows } from '../filters'
import { ok, refuse, totalled } from '../reply'
import type { Group, MemberCall, Routes } from '../router'

/**
 * `field` is the name of the parameter with the id, since some calls send it as `id` and others as
 * `wh_id`.
 */
const libraryOf = (call: MemberCall, field: string) =>
  byId(cloudOf(call).libraries, call.number(field), '商品库不存在')

/**
 * For changes that are open to the library's owner alone: a library shared by someone else is
 * refused.
 */
function ownLibrary(call: MemberCall, field: string) {
  const library = libraryOf(call, field)
  return library.isOwn ? library : refuse('只能修改自己的商品库')
}

/**
 * Goods whose library has left the member's list are skipped. Removing a library therefore hides
 * its goods at once, without touching `goods`.
 */
function goodsOf(call: MemberCall) {
  const { goods, libraries } = cloudOf(call)
  return goods.filter(({ libraryId }) => libraries.some(({ id }) => id === libraryId))
}

const findItem = (call: MemberCall, fits: (item: CloudGoods) => boolean) =>
  goodsOf(call).find(fits) ?? refuse('商品不存在')
const itemOf = (call: MemberCall, field: string) => findItem(call, ({ id }) => id === call.number(field))
/**
 * The string id that the list sends as `_id` and that `create` gets back. It has 24 characters, a
 * fixed start and the id in hex: 26 becomes `1a` with 14 zeros before it.
 */
const documentId = ({ id }: CloudGoods) => `65f0c2a1${id.toString(16).padStart(16, '0')}`
const picturesOf = ({ goods }: CloudGoods) => [{ url: thumbOf(goods) }]

/**
 * Both ends of the period count as inside. With an empty `create_time` it runs from 0 to infinity,
 * so every time fits. `createdAt` is passed separately because goods and tasks each have their
 * own.
 */
function matchesFilter(call: MemberCall, { libraryId, goods }: CloudGoods, createdAt: number) {
  const [first = 0, last = Infinity] = call.list('create_time').map(Number)
  const isWithin = createdAt >= first && createdAt <= last
  return isWithin && allows(call, 'wh_id', libraryId) && allows(call, 'goods_id', goods.id)
}

function removeRow<T>(rows: T[], row: T) {
  remove(rows, row)
  return ok()
}

function libraries({ member }: Routes) {
  member('POST', 'cloud:api/warehouse/list', (call) =>
    ok(
      cloudOf(call).libraries.map(({ id, title, isOwn, shareCode, createdAt, updatedAt }) => ({
        id,
        title,
        tag: isOwn ? '自建' : '分享',
        is_me: Number(isOwn),
        share_code: shareCode,
        create_time: createdAt,
        update_time: updatedAt,
      })),
    ),
  )
  member('GET', 'cloud:api/warehouse/options', (call) =>
    ok(cloudOf(call).libraries.map(({ id, title }) => ({ value: id, label: title }))),
  )
  member('POST', 'cloud:api/warehouse/create', (call) => {
    const cloud = cloudOf(call)
    // The counter moves on before the title is checked, so a refused title leaves a gap in the
    // ids.
    cloud.libraries.push(newLibrary(++cloud.lastId, call.text('title') || refuse('请输入名称')))
    return ok()
  })
  member('POST', 'cloud:api/warehouse/update/:id', (call) => {
    const title = call.text('title') || refuse('请输入名称')
    // The title was checked above and the library is looked up before the assignment, so a refused
    // call changes nothing.
    Object.assign(ownLibrary(call, 'id'), { title, updatedAt: now() })
    return ok()
  })
  member('DELETE', 'cloud:api/warehouse/delete/:id', (call) =>
    removeRow(cloudOf(call).libraries, ownLibrary(call, 'id')),
  )
  // Uses `libraryOf`, because `ownLibrary` would refuse the shared libraries this call is meant
  // for.
  member('POST', 'cloud:api/warehouse_share/del_by_wh_id', (call) =>
    removeRow(cloudOf(call).libraries, libraryOf(call, 'wh_id')),
  )
  member('POST', 'cloud:api/warehouse_share/add_by_share_code', (call) => {
    const code = call.text('share_code')
    const mine = cloudOf(call).libraries
    // Compares with all libraries of the member, their own included, so that none gets into the
    // list twice.
    if (mine.some(({ shareCode }) => shareCode === code)) refuse('该商品库已添加')
    mine.push(sharedLibraries().find(({ shareCode }) => shareCode === code) ?? refuse('分享码无效'))
    return ok()
  })
  member('POST', 'cloud:api/warehouse_share/gen_share_code', (call) => {
    const library = ownLibrary(call, 'wh_id')
    // The shared counter makes each code new: with `lastId` at 12 the code is `YK13X`. It replaces
    // the former code of the library.
    library.shareCode = `YK${++cloudOf(call).lastId}X`
    return ok({}, library.shareCode)
  })
}

function goods({ member }: Routes) {
  member('POST', 'pt/cloudGoods/getCateList', (call) => {
    // The map keeps one entry per top category, however many goods are in it, in the order of
    // first appearance.
    const tops = new Map(
      goodsOf(call).map(({ goods }) => [goods.categories[0].id, goods.categories[0].title]),
    )
    return ok([...tops].map(([id, name]) => ({ id, name })))
  })
  member('POST', 'cloud:api/goods/list', (call) => {
    // All filters must fit. An empty `shop_name` or `remark` lets every row pass, since each text
    // includes the empty one. The filters run before `totalled`, so that it gets just the matching
    // rows.
    const rows = goodsOf(call)
      .filter(
        (item) => matchesFilter(call, item, item.createdAt) && allows(call, 'mark', Number(item.isMarked)),
      )
      .filter((item) => allows(call, 'site_id', Number(siteInfo(item.goods.site).site_id)))
      .filter((item) => item.goods.shop.name.includes(call.text('shop_name')))
      .filter((item) => item.remark.includes(call.text('remark')))
      .map((item) => ({
        _id: documentId(item),
        id: item.id,
        goods_id: item.goods.id,
        wh_id: item.libraryId,
        title: item.goods.title,
        price: item.goods.price,
        goods_sn: item.goods.number,
        shop_name: item.goods.shop.name,
        cate_path: categoryPath(item.goods),
        goods_image: picturesOf(item),
        custs: { mark: item.isMarked, remark: item.remark },
        create_time: item.createdAt,
      }))
    return totalled(rows, call)
  })
  // The item is looked up among the visible goods but removed from the full list, as `goodsOf`
  // returns a filtered copy.
  member('DELETE', 'cloud:api/goods/delete/:id', (call) => removeRow(cloudOf(call).goods, itemOf(call, 'id')))
  member('POST', 'cloud:api/goods_action/mark', (call) => {
    // `goods_id` means the id of the library item here and in `remark`, but the id of the market
    // goods in the list filter and in `sync_goods_image`. Each call flips the mark, so a repeated
    // call undoes it.
    const item = itemOf(call, 'goods_id')
    item.isMarked = !item.isMarked
    return ok()
  })
  member('POST', 'cloud:api/goods_action/remark', (call) => {
    itemOf(call, 'goods_id').remark = call.text('remark')
    return ok()
  })
  // Nothing to do: these goods always show the pictures of the market goods.
  member('POST', 'cloud:api/goods_action/sync_goods_image', (call) => {
    // Still refuses the call when one of the goods isn't in the member's libraries.
    for (const id of call.list('goods_ids')) findItem(call, (item) => item.goods.id === Number(id))
    return ok()
  })
}

function tasks({ member }: Routes) {
  /** The tasks in `task_ids`. Refuses when one has another status. */
  const requestedTasks = (call: MemberCall, status: number) =>
    call.list('task_ids').map((id) => {
      // The callers get the whole array before they change anything, so one missing or changed
      // task stops the call with all tasks as they were.
      const task = cloudOf(call).tasks.find((one) => one.id === Number(id)) ?? refuse('任务不存在')
      return task.status === status ? task : refuse('任务状态已变化')
    })

  member('POST', 'cloud:api/goods_up_task/list', (call) => {
    // The period applies to the time of the task, not of the goods. Since a task holds its item,
    // it stays listed with title and picture after the goods were deleted.
    const rows = cloudOf(call)
      .tasks.filter(({ item, createdAt }) => matchesFilter(call, item, createdAt))
      .filter(({ shopId, status }) => allows(call, 'shop_id', shopId) && allows(call, 'status', status))
      .map(({ id, item, status, error, createdAt }) => ({
        id,
        wh_id: item.libraryId,
        status,
        goods_title: item.goods.title,
        goods_image: picturesOf(item),
        shop_name: item.goods.shop.name,
        err_msg: error,
        create_time: createdAt,
      }))
    return totalled(rows, call)
  })
  member('POST', 'cloud:api/goods_up_task/create', (call) => {
    const cloud = cloudOf(call)
    // All tasks are made before any is stored, so a refused entry means that none of the call's
    // tasks is added.
    const created = (call.list('params') as { goods_id?: unknown; shop_id?: unknown }[]).map((entry) => {
      const shop = shopByPlatformId(call, Number(entry.shop_id))
      // A shop that isn't active is refused with its own name and status message, so the member
      // knows which of several it was.
      if (shop.status !== shopStatus.active) refuse(`${shop.shop_name}：${shop.status_msg}`)
      // `goods_id` is the string from `documentId` here, not a number, so `itemOf` can't be used.
      const item = findItem(call, (one) => documentId(one) === entry.goods_id)
      return {
        id: ++cloud.lastId,
        item,
        shopId: shop.shop_id,
        status: cloudTaskStatus.waiting,
        error: '',
        createdAt: now(),
      }
    })
    // The new tasks go to the front, among themselves in the order of the call.
    cloud.tasks.unshift(...created)
    return ok()
  })
  member('POST', 'cloud:api/goods_up_task/delete', (call) => {
    // Only waiting tasks can be deleted; any other status refuses the call.
    for (const task of requestedTasks(call, cloudTaskStatus.waiting)) remove(cloudOf(call).tasks, task)
    return ok()
  })
  member('POST', 'cloud:api/goods_up_task/reset_status', (call) => {
    // A failed task goes back to waiting and loses its error text, so the list no longer shows the
    // old failure.
    for (const task of requestedTasks(call, cloudTaskStatus.failed))
      Object.assign(task, { status: cloudTaskStatus.waiting, error: '' })
    return ok()
  })
}

/** The user's goods libraries in the cloud, the goods in them and their upload tasks. */
export const cloudGoods: Group = (routes) => {
  libraries(routes)
  goods(routes)
  tasks(routes)
}
