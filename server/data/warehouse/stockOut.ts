/*
 * Holds the demo applications for sending goods out of the warehouse and turns one into the record
 * that the app reads. `demoStockOuts` takes site, supplier and SKUs from the demo goods, so the
 * entries agree with them, and `stockOutsOf` hands the list out through `ownList`.
 * `stockOutRecord` then looks up the supplier for the caller, adds up the pieces and formats
 * amounts and times.
 */
import { toConsignee, type Consignee } from '../../../src/project/records/receiver'
import type { StockOutApplyItem } from '../../../src/project/records/warehouseStock'
import { receivers } from '../addresses'
import { DAY, HOUR, now, timeText } from '../clock'
import { sumOf } from '../lists'
import { ownList } from '../owner'
import { siteInfo } from '../sites'
import { yuan } from '../wallet'
import { type Application, type Stage, stages } from './applications'
import { demoGoods } from './demoGoods'
import type { AtSite } from './site'
import { findSupplier, supplierRecord } from './suppliers'

export interface StockOutLine {
  skuId: number
  code: string
  count: number
  sent: number
}

/** The pieces are deducted from the stock when the application is created, and added again when it is revoked. */
export interface StockOut extends Application {
  consignee: Consignee
  lines: StockOutLine[]
  /** `freight` is in fen. */
  parcel?: { courier: string; number: string; freight: number }
  createdAt: number
  /**
   * Also shown as the delivery time once there is a parcel, so a change to this value moves that
   * time too.
   */
  updatedAt: number
}

const stageNames: Record<Stage, string> = {
  [stages.revoked]: '已撤销',
  [stages.submitted]: '待审核',
  [stages.waiting]: '待出库',
  [stages.atWork]: '拣货中',
  [stages.partly]: '部分出库',
  [stages.done]: '已出库',
}

function demoStockOuts(): StockOut[] {
  const goods = demoGoods()

  /** `pieces`: for the goods' first SKUs, the number requested and the number sent. */
  function sample(
    id: number,
    stage: Stage,
    goodsId: number,
    to: keyof typeof receivers,
    pieces: [count: number, sent?: number][],
    note = '',
  ): StockOut {
    // `goodsId` must be the id of one of the demo goods; with an unknown one the destructuring
    // throws.
    const { site, supplierId, skus } = goods.find((one) => one.id === goodsId)!
    // Higher ids are newer: 7207 is created 2 days ago and 7201 14 days ago, which agrees with the
    // order of the list below.
    const createdAt = now() - (7208 - id) * 2 * DAY
    // A missing or zero `sent` doesn't count. 7204 sent 10 of its first SKU and none of its
    // second, so it has a parcel.
    const isSent = pieces.some(([, sent]) => sent)
    return {
      id,
      site,
      supplierId,
      stage,
      note,
      consignee: toConsignee(receivers[to]),
      lines: pieces.map(([count, sent = 0], at) => ({
        skuId: skus[at].id,
        code: skus[at].code,
        count,
        sent,
      })),
      parcel: isSent ? { courier: '中通快递', number: `7890456120${id}`, freight: 8_50 } : undefined,
      createdAt,
      updatedAt: createdAt + 5 * HOUR,
    }
  }

  return [
    sample(7207, stages.submitted, 5001, 'hangzhou', [[3], [2]], '直播样品，请尽快寄出'),
    sample(7206, stages.waiting, 5004, 'chengdu', [[6]]),
    sample(7205, stages.atWork, 5002, 'nanjing', [[2]]),
    sample(7204, stages.partly, 5004, 'guangzhou', [[10, 10], [5]]),
    sample(7203, stages.revoked, 5001, 'wuhan', [[4]], '地址有误'),
    sample(
      7202,
      stages.done,
      5001,
      'guangzhou',
      [
        [17, 17],
        [6, 6],
      ],
      '调回门店',
    ),
    sample(7201, stages.done, 5006, 'hangzhou', [[4, 4]]),
  ]
}

/** The applications on all sites, newest first. */
export const stockOutsOf = ownList(demoStockOuts)

/**
 * Without a parcel the courier and delivery fields are empty texts and the freight is 0 fen. For
 * 7204 the totals are 10 + 5 = 15 requested and 10 sent.
 */
export const stockOutRecord = (call: AtSite, one: StockOut): StockOutApplyItem => ({
  id: one.id,
  status: one.stage,
  status_text: stageNames[one.stage],
  supplier_info: supplierRecord(findSupplier(call, one.supplierId)),
  site_info: siteInfo(one.site),
  ...one.consignee,
  apply_note: one.note,
  total_goods_num: sumOf(one.lines, ({ count }) => count),
  out_goods_num: sumOf(one.lines, ({ sent }) => sent),
  courier_name: one.parcel?.courier ?? '',
  courier_no: one.parcel?.number ?? '',
  courier_price: yuan(one.parcel?.freight ?? 0),
  deliver_time: one.parcel ? timeText(one.updatedAt) : '',
  create_time: timeText(one.createdAt),
  update_time: timeText(one.updatedAt),
  detail_list: one.lines.map(({ code, count, sent }) => ({
    sku_code: code,
    apply_num: count,
    arrival_num: sent,
  })),
})
