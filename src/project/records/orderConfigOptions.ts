/** The options that orders start with: what can be chosen, how it is shown, and what explains it. */
import { config } from '@/common/config'
import type { ConfigInfo, OvertimeHours } from './orderConfig'
import { platformCode } from './platforms'

export const configOption = {
  courier: 1,
  inspection: 2,
  partialShipping: 3,
  reviewCard: 4,
  source: 10,
  overtimeShipment: 20,
  /** No page offers it, and the app always saves it as 0. */
  overtimePickUp: 21,
  overtimeGift: 22,
  remark: 24,
} as const

export interface ConfigChoice {
  title: string
  value: number
}

export interface ConfigExplanation {
  title: string
  /** HTML. */
  content: string
}

/** An order that was reported as shipped becomes a gift order so much later, if its goods still aren't there. */
const GIFT_AFTER_HOURS = 24
const UNUSED = '不使用'

/** Changes the record's hours, in place, from those that the server keeps to those that forms edit. */
export function initConfig(record: OvertimeHours): void {
  const isUsed = record.overtime_shipment_hour && record.overtime_gift_time_hour
  record.overtime_scan_time_hour = 0
  record.overtime_gift_time_hour = isUsed ? GIFT_AFTER_HOURS : 0
}

/** The reverse of `initConfig`: the server counts `overtime_gift_time_hour` from the buyer's payment. */
export const storedHours = ({
  overtime_shipment_hour: shipment,
  overtime_gift_time_hour: gift,
}: OvertimeHours): OvertimeHours => ({
  overtime_shipment_hour: shipment || 0,
  overtime_scan_time_hour: 0,
  overtime_gift_time_hour: shipment && gift ? shipment + gift : 0,
})

/** Code of the platform from which manual orders come: our own market, unless the user has set another. */
export const sourceCode = (record?: Partial<ConfigInfo>): number =>
  record?.def_order_type || platformCode.market

export const yesNoText = (flag: number): string => (flag ? '是' : '否')
export const shipmentText = (hours: number): string => (hours ? `买家支付${hours}小时后发货` : UNUSED)
export const giftTurnText = (hours: number): string => (hours ? '使用' : UNUSED)
const pickUpText = (hours: number): string => (hours ? `发货后${hours}小时后揽收` : UNUSED)

const choices: Record<number, [values: number[], title: (value: number) => string]> = {
  [configOption.partialShipping]: [[0, 1], yesNoText],
  [configOption.reviewCard]: [[0, 1], yesNoText],
  [configOption.overtimeShipment]: [[0, 12, 23, 35, 47], shipmentText],
  [configOption.overtimePickUp]: [[0, 6, 12, 18, 23], pickUpText],
  [configOption.overtimeGift]: [[0, GIFT_AFTER_HOURS], giftTurnText],
}

/** The choices of an option, in a new list that callers may change. Empty if the choices come from the server. */
export function configSelectList(option: number): ConfigChoice[] {
  const [values, title] = choices[option] ?? [[], String]
  return values.map((value) => ({ title: title(value), value }))
}

const plain = (text: string) => `<p>${text}</p>`
const indented = (text: string) => `<p style="text-indent:2em">${text}</p>`
const warning = (text: string) => `<p style="color:#dd524d">${text}</p>`
const warningPoints = (...points: string[]) =>
  points.map((text, index) => `<p style="text-indent:2em;color:#dd524d">${index + 1}、${text}</p>`).join('')
const picture = (path: string) => `<img src="${config.getStatic(path)}" style="width:100%">`

const explanations: Record<number, () => [title: string, ...paragraphs: string[]]> = {
  [configOption.courier]: () => [
    '快递公司',
    indented('设置默认快递后，下单时会优先使用该快递。'),
    indented('各站点合作的快递不同，订单所在站点没有该快递时，不会使用默认快递。'),
  ],
  [configOption.partialShipping]: () => [
    '多件有货先发',
    plain('下单后24小时内仍“未备货”的商品（即缺货商品）将自动退款，有货的商品先行发出。'),
    picture('/static/mobile/lothave.png'),
  ],
  [configOption.reviewCard]: () => [
    '评价有礼',
    plain('打包时是否在包裹内放入一张“评价有礼”小卡片，卡片样式如下：'),
    picture('/static/mobile/AppWithCourt.png'),
  ],
  [configOption.source]: () => [
    '订单来源',
    indented(
      '请选择订单的真实来源，发货时会从所选平台获取快递单号。部分平台只认可自己的电子面单，选错来源会导致发货后快递单号无法使用。',
    ),
    indented('选择“Mireval（手工单）”将打印线下通用面单，各平台均可使用。'),
  ],
  [configOption.overtimeShipment]: () => [
    '超时自动发货',
    indented('从买家在平台支付订单的时间起算，到达所选时间仍未发货的订单，将提前获取快递单号并发货。'),
    indented('例如选择23小时：买家支付23小时后订单仍未发货，系统会提前取号发货，避免因延迟发货被平台罚款。'),
    warning('取号后平台订单会立即发货，并在3小时后自动揽收。如因缺货无法实际发出，后果需自行承担。'),
  ],
  [configOption.overtimePickUp]: () => [
    '超时发货自动揽收',
    indented('仅支持Hollin站的订单。设置后，超时自动发货的订单还会自动揽收。'),
    indented('例如选择12小时：订单发货12小时后自动揽收。实际时间可能有偏差，建议提前2至3小时。'),
    warning('风险提示：') +
      warningPoints(
        '退款时不再退还服务费和快递费。',
        '发货后因缺货产生的平台罚款需自行承担。',
        '揽收时间可能因网络延迟产生偏差，请预留2至3小时。',
        '揽收72小时后仍无法采购发货、也无法改为礼品单的订单，将由快递公司拦截并自动退款。',
      ),
  ],
  [configOption.overtimeGift]: () => [
    '发货后24小时改礼品发出',
    indented(
      '仅支持Hollin站的订单。超时自动发货24小时后，商品为“不再采购”或“缺货”的订单将改为礼品单发出，差价退回个人余额。',
    ),
    warning('提示：') +
      warningPoints(
        '改礼品单使用的商品，可在“店铺管理”或“商品管理”页面设置。',
        '站点未指定代发商品时，将随机使用该站点的一件礼品。',
      ),
  ],
  [configOption.remark]: () => [
    '代发备注',
    plain('下单后，代发备注会同步到平台订单，显示在该订单的备注中。'),
  ],
}

/** The explanation of an option. If there is none, title and content are empty. */
export function configExplainData(option: number): ConfigExplanation {
  const [title = '', ...paragraphs] = explanations[option]?.() ?? []
  return { title, content: paragraphs.join('<br>') }
}
