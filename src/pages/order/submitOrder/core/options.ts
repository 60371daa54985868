/** The options of an order that offer a few fixed choices. */
import { compare } from '@/common/money'
import type { Money } from '@/project/records/common'
import { configOption, configSelectList, type ConfigChoice } from '@/project/records/orderConfigOptions'
import type { OrderConfig } from './submission'

export interface OptionChoice extends ConfigChoice {
  /**
   * Ready for display with its unit, and '' for an inspection that is free.
   */
  price?: string
  /** HTML, shown by a tap on the info icon. */
  explanation?: string
}

/**
 * Describes the options as they were when it was built. `change` modifies nothing: the caller
 * merges the returned fields into the order's options and calls `optionOf` again to see the new
 * value.
 */
export interface Option {
  title: string
  note?: string
  choices: OptionChoice[]
  value: number
  /** The fields of the order's options that choosing `value` sets. */
  change: (value: number) => Partial<OrderConfig>
}

const NONE = { value: 0, title: '不选择' }
const perPiece = (price: Money): string => `${price} 元/件`

/**
 * `satisfies` checks each entry but keeps the literal keys, from which `OptionName` is derived. A
 * type annotation with `Record<string, …>` would widen that name to any string.
 */
const options = {
  inspection: ({ check_goods, check_goods_list }) => ({
    title: '检查服务',
    note: '注：不同站点可能存在价格差异，请以实际为主。',
    choices: check_goods_list.map(({ type, name, price, text_desc }) => ({
      value: type,
      title: name,
      price: compare(price, 0) > 0 ? perPiece(price) : '',
      explanation: text_desc,
    })),
    value: check_goods,
    change(value) {
      const service = check_goods_list.find(({ type }) => type === value)
      // The price has to change together with the type, because the amounts are calculated from
      // `check_goods_price`. A type that the site doesn't offer costs 0.
      return { check_goods: value, check_goods_price: service ? service.price : 0 }
    },
  }),
  insurance: ({ refund_insurance, is_refund_insurance }) => {
    // Manual and gift orders have no insurance, so the empty defaults keep this from failing. The
    // title is then ''.
    const { name = '', price = 0, text_desc } = refund_insurance ?? {}
    return {
      title: name,
      choices: [NONE, { value: 1, title: name, price: perPiece(price), explanation: text_desc }],
      value: is_refund_insurance,
      change: (value) => ({ is_refund_insurance: value }),
    }
  },
  partialShipping: (config) => ({
    title: '多件有货先发',
    choices: [NONE, { value: 1, title: '多件有货先发' }],
    value: config.is_out_stock_refund,
    change: (value) => ({ is_out_stock_refund: value }),
  }),
  // Any `hpk_type` above 0 counts as chosen, so a stored 2 still selects the choice with value 1.
  // A new choice writes 1 or 0.
  reviewCard: (config) => ({
    title: '评价晒图有奖',
    choices: [NONE, { value: 1, title: '评价晒图有奖' }],
    value: config.hpk_type > 0 ? 1 : 0,
    change: (value) => ({ hpk_type: value }),
  }),
  overtimeShipment: (config) => ({
    title: '超时自动发货',
    choices: configSelectList(configOption.overtimeShipment),
    value: config.overtime_shipment_hour,
    change: (value) => ({ overtime_shipment_hour: value }),
  }),
  overtimeGift: (config) => ({
    title: '超时转礼品单',
    choices: configSelectList(configOption.overtimeGift),
    value: config.overtime_gift_time_hour,
    // This counts from the shipment, unlike the hour in the user's saved configuration, which
    // includes the time before it.
    change: (value) => ({ overtime_gift_time_hour: value }),
  }),
} satisfies Record<string, (config: OrderConfig) => Option>

export type OptionName = keyof typeof options

export const optionOf = (name: OptionName, config: OrderConfig): Option => options[name](config)
