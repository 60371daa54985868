/*
 * Holds the demo applications for bringing goods into the warehouse and turns one into the record
 * that the app reads. `line` and `sample` build the entries, and `stockInsOf` hands them out
 * through `ownList`. `stockInRecord` then maps an entry to the field names of `StockInApplyItem`,
 * adding the stage's text and the totals. `batchTotal` is converted from fen, while the prices in
 * the lines are passed on unchanged.
 */
import {
  priceType,
  type StockInApplyItem,
  type StockInDetail,
} from '../../../src/project/records/warehouseStock'
import { sumOf } from '../lists'
import { ownList } from '../owner'
import { yuan } from '../wallet'
import { type Application, type Stage, stages } from './applications'

export interface StockIn extends Application {
  courierNumbers: string[]
  /** Price of all goods in fen. Missing if each SKU has its own price. */
  batchTotal?: number
  /** As in the request. */
  lines: StockInDetail[]
  /**
   * Pieces of the whole application, not per line: 7104 asks for 20 + 10 and has 15 here.
   */
  arrived: number
}

const stageNames: Record<Stage, string> = {
  [stages.revoked]: '已撤销',
  [stages.submitted]: '待审核',
  [stages.waiting]: '待收货',
  [stages.atWork]: '清点中',
  [stages.partly]: '部分入库',
  [stages.done]: '已入库',
}

/** A demo SKU's id is the goods' id and two digits. */
const line = (skuId: number, count: number, price: number, total = 0): StockInDetail => ({
  user_goods_id: Math.floor(skuId / 100),
  user_sku_id: skuId,
  apply_num: count,
  shop_price: price,
  shop_total_price: total,
})

/**
 * `own` is spread last, so a field in it replaces the default as a whole: the two courier numbers
 * of 7107 take the place of the generated one.
 */
const sample = (id: number, stage: Stage, lines: StockInDetail[], own?: Partial<StockIn>): StockIn => ({
  id,
  site: 'www',
  supplierId: 301,
  stage,
  note: '',
  courierNumbers: [`7531200480${id}`],
  lines,
  arrived: 0,
  ...own,
})

/** The applications on all sites, newest first. */
export const stockInsOf = ownList(() => [
  sample(7107, stages.waiting, [line(500101, 20, 31.5), line(500301, 30, 26), line(500103, 0, 0, 640)], {
    courierNumbers: ['75312004807107', 'YT7531200480'],
    note: '共两箱，到货请核对尺码',
  }),
  sample(7106, stages.waiting, [line(500401, 200, 0), line(500402, 120, 0)], {
    supplierId: 302,
    batchTotal: 12_800_50,
    note: '秋季补货',
  }),
  sample(7105, stages.atWork, [line(500302, 40, 26)]),
  sample(7104, stages.partly, [line(500201, 20, 42), line(500203, 10, 42)], {
    arrived: 15,
    note: '分两批发出',
  }),
  sample(7103, stages.revoked, [line(500501, 50, 18)], { supplierId: 303, note: '工厂延期' }),
  sample(7102, stages.done, [line(500101, 60, 31.5), line(500102, 40, 31.5)], { arrived: 100 }),
  sample(7101, stages.done, [line(500601, 20, 22), line(500602, 9, 22)], {
    site: 'sh',
    supplierId: 311,
    arrived: 29,
  }),
])

/**
 * A batch total of 0 still counts as a batch price, because the test is for `undefined`. `Number`
 * converts a count that a request sent as text before it is summed. 7107 gives 20 + 30 + 0 = 50.
 */
export const stockInRecord = (one: StockIn): StockInApplyItem => ({
  id: one.id,
  status: one.stage,
  status_text: stageNames[one.stage],
  supplier_id: one.supplierId,
  courier_no: one.courierNumbers.join(','),
  apply_note: one.note,
  total_goods_num: sumOf(one.lines, ({ apply_num }) => Number(apply_num)),
  arrival_goods_num: one.arrived,
  shop_total_price_type: one.batchTotal === undefined ? priceType.perSku : priceType.batch,
  shop_total_price: yuan(one.batchTotal ?? 0),
  detail_list: one.lines,
})
