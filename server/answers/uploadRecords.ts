/*
 * Serves a member's upload records and the log of upload tasks. recordRow and taskRow turn the
 * stored objects into rows, and most list filters run on those rows, so they go by the names of
 * the sent fields. The actions find their records through findRecord, which also compares the
 * platform, and then change the found objects in place.
 */
import { uploadTaskStatus } from '../../src/project/records/uploadRecord'
import { DAY, timeText } from '../data/clock'
import { categoryPath, thumbOf } from '../data/goods'
import { outsideShop } from '../data/outsideShops'
import { platformName } from '../data/platforms'
import { siteInfo } from '../data/sites'
import {
  type UploadRecord,
  uploadRecordsOf,
  type UploadTask,
  uploadTasksOf,
  uploadTaskType,
} from '../data/uploadRecords'
import { isWithin, matching } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

/** `deal_status` */
const HANDLED = 2
/** `action` */
const TAKE_OFF_SALE = 2

/**
 * The platform's goods number is derived from the record id and not stored: id 15 gives
 * "731200450015". Rows and the failure texts of downGoods both use it, so they agree.
 */
const platformGoodsId = ({ id }: UploadRecord) => String(731200450000 + id)

/**
 * Two sale states meet in this row: isOffSale is about the listing on the platform, isOnSale about
 * the goods themselves. xj_time depends on the second, being 0 while the goods are on sale and
 * createdAt plus DAY otherwise. A notice or dealStatus that was never set goes out as 0.
 */
function recordRow(call: MemberCall, record: UploadRecord) {
  const { id, goods, createdAt } = record
  const shop = outsideShop(call, record.shopId)
  return {
    id,
    pt_id: shop.pt_id,
    shop_id: shop.id,
    pt_shop_name: shop.shop_name,
    pt_goods_id: platformGoodsId(record),
    platform_is_xj: record.isOffSale ? 1 : 0,
    platform_is_xj_text: record.isOffSale ? '平台已下架' : '平台在售中',
    xj_time: goods.isOnSale ? 0 : createdAt + DAY,
    notification_type: record.notice ?? 0,
    deal_status: record.dealStatus ?? 0,
    is_auto: record.byTask ? 1 : 0,
    goods_id: goods.id,
    mrv_goods_id: goods.id,
    goods_img: thumbOf(goods),
    mrv_shop_name: goods.shop.name,
    goods_sn: goods.number,
    price: goods.price,
    cate_path: categoryPath(goods),
    create_time: timeText(createdAt),
    remark: record.remark ?? '',
  }
}

/**
 * A status without an entry here would leave task_status_text undefined.
 */
const statusTexts: Record<number, string> = {
  [uploadTaskStatus.failed]: '任务失败',
  [uploadTaskStatus.notStarted]: '未开始',
  [uploadTaskStatus.done]: '上传完成',
}

/**
 * Any type other than daily is shown as added by hand, and a task without an error sends an empty
 * text.
 */
const taskRow = (call: MemberCall, { goods, shopId, type, status, ranAt, error = '' }: UploadTask) => ({
  shop_id: shopId,
  shop_name: outsideShop(call, shopId).shop_name,
  task_status: status,
  task_status_text: statusTexts[status],
  task_type: type,
  task_type_text: type === uploadTaskType.daily ? '自动上款' : '手动添加',
  do_time: timeText(ranAt),
  goods_id: goods.id,
  goods_info: {
    thumb_url: thumbOf(goods),
    goods_sn: goods.number,
    shop_name: goods.shop.name,
    site_info: siteInfo(goods.site),
    price: goods.price,
  },
  error_msg: error,
})

/**
 * The request must carry pt_id as well as the id: a record whose shop is on another platform is
 * refused just like an unknown id.
 */
const findRecord = (call: MemberCall, id: number) =>
  uploadRecordsOf(call).find(
    (one) => one.id === id && outsideShop(call, one.shopId).pt_id === call.number('pt_id'),
  ) ?? refuse('上货记录不存在')

/**
 * "3,5" looks up records 3 and 5. The callers wait for the whole array before changing anything,
 * so one unknown id refuses the batch untouched. An empty field still causes one look-up, for id
 * 0, because splitting an empty text gives one empty part.
 */
const recordsIn = (call: MemberCall, field: string) =>
  call
    .text(field)
    .split(',')
    .map((id) => findRecord(call, Number(id)))

export const uploadRecords: Group = ({ member }) => {
  member('GET', 'pt/upGoodsV2/getUpList', (call) => {
    // The time filter needs the raw createdAt, so it runs before recordRow turns it into text. The
    // others need fields that exist only in the row, such as pt_id and pt_goods_id.
    const rows = uploadRecordsOf(call)
      .filter(({ createdAt }) => isWithin(call.text('create_time'), createdAt, Number))
      .map((record) => recordRow(call, record))
      .filter(matching(call, ['pt_id', 'shop_id', 'pt_goods_id', 'mrv_goods_id']))
      .filter(matching(call, ['is_auto', 'deal_status', 'notification_type', 'platform_is_xj']))
    return paged(rows, call)
  })

  member('POST', 'pt/upGoodsV2/getInfo', (call) => {
    const record = findRecord(call, call.number('id'))
    const row = recordRow(call, record)
    // xj_status describes the goods themselves, whereas platform_is_xj from the spread row
    // describes the listing.
    return ok({
      ...row,
      thumb_url: row.goods_img,
      xj_status: record.goods.isOnSale ? '在售' : '已下架',
      site_info: siteInfo(record.goods.site),
      pt_goods_url: `https://shop.example/goods/${row.pt_goods_id}`,
      pt_name: platformName(row.pt_id),
      up_type: record.byTask ? '上款任务' : '手动上货',
    })
  })

  member('POST', 'pt/upGoodsV2/setRemark', (call) => {
    findRecord(call, call.number('id')).remark = call.text('remark')
    return ok()
  })

  member('POST', 'pt/upGoods/delNotification', (call) => {
    // A notice of 0 is what recordRow also sends for a record that has none.
    findRecord(call, call.number('id')).notice = 0
    return ok()
  })

  member('POST', 'pt/upGoodsV2/dealAction', (call) => {
    const records = recordsIn(call, 'id')
    for (const record of records) {
      // Whatever the action, the record becomes handled and loses its notice; only TAKE_OFF_SALE
      // also takes the listing off sale.
      Object.assign(record, { dealStatus: HANDLED, notice: 0 })
      if (call.number('action') === TAKE_OFF_SALE) record.isOffSale = true
    }
    return ok({}, `已处理${records.length}个通知`)
  })

  member('POST', 'pt/upGoodsV2/downGoods', (call) => {
    // Checked before the records are looked up, so a wrong password changes nothing.
    if (call.params.user_password !== call.user.password) refuse('登录密码错误')
    const records = recordsIn(call, 'ids')
    const failDataList: string[] = []
    for (const record of records) {
      // A locked record is reported and left as it is while the rest go on: three records with one
      // locked give 2 successes and 1 failure in the message.
      if (record.lockedBy) failDataList.push(`${platformGoodsId(record)}：${record.lockedBy}`)
      else record.isOffSale = true
    }
    return ok(
      { failDataList },
      `下架成功${records.length - failDataList.length}个，失败${failDataList.length}个`,
    )
  })

  member('GET', 'pt/autoUpGoods/upGoodsLog', (call) => {
    // Here too the time is compared in its raw form, before taskRow formats it; shop, type and
    // status are matched on the finished rows.
    const rows = uploadTasksOf(call)
      .filter(({ ranAt }) => isWithin(call.text('do_time'), ranAt, Number))
      .map((task) => taskRow(call, task))
    return paged(rows.filter(matching(call, ['shop_id', 'task_type', 'task_status'])), call)
  })
}
