import type { Id } from '@/project/records/common'
import type { KsPromise, KsServiceConfig, KsServiceRule } from '@/project/records/kuaishou'
import type { ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

/** Minimal and maximal number of pieces in an order; 0 for no limit. */
export type PurchaseLimit = Pick<KsServiceRule, 'minOrderCount' | 'maxOrderCount'>

export interface KsService {
  immediatelyOnOfflineFlag: ServiceOption<number>
  refundRule: ServiceOption
  promiseDeliveryTime: ServiceOption<string>
  /** Set by the category; the user can't change them. */
  servicePromise: KsServiceRule['servicePromise']
  orderPurchaseLimitType: PurchaseLimit
}

/** The rules that differ from category to category. */
export interface KsCategoryRules extends Pick<UploadRules, 'product_spec_rule'> {
  /** Undefined until a reply contains it. */
  service_rule?: KsServiceConfig
}

export type KsForm = UploadForm<KsService, UploadShop, UploadRules & KsCategoryRules>

const refundTitles: Record<Id, string | undefined> = {
  1: '支持',
  4: '不支持',
  5: '支持（拆封后不支持）',
  6: '支持（激活后不支持）',
  7: '支持（安装后不支持）',
  8: '支持（定制类不支持）',
  9: '支持（使用后不支持）',
  10: '支持（开窗后不支持）',
  11: '随时退过期退',
  12: '过期自动退',
  13: '不可退',
}

const promiseNames: [KsPromise, string][] = [
  ['allergyRefund', '过敏包退'],
  ['brokenRefund', '破损包退'],
  ['freshRotRefund', '坏了包退'],
]

export const createService = (): KsService => ({
  immediatelyOnOfflineFlag: serviceOption(0, { 立刻上架: 0, 放入仓库: 1 }),
  refundRule: { value: 1, options: [] },
  promiseDeliveryTime: serviceOption('172800', { '24小时': '86400', '48小时': '172800' }),
  servicePromise: { allergyRefund: false, brokenRefund: false, freshRotRefund: false },
  orderPurchaseLimitType: { minOrderCount: 0, maxOrderCount: 0 },
})

/**
 * Adapts the services to the category. The refund rule is kept if the category has it, otherwise the first one is set.
 */
export function applyCategoryRules(
  service: KsService,
  config: KsServiceConfig = { refundRuleList: [] },
): void {
  const codes = config.refundRuleList
  const { value } = service.refundRule
  service.refundRule = {
    value: codes.includes(value) ? value : (codes[0] ?? value),
    options: codes.map((code) => ({ title: refundTitles[code] ?? '', value: code })),
  }
  for (const [promise] of promiseNames) service.servicePromise[promise] = Boolean(config[promise])
}

export const promisesText = ({ servicePromise }: KsService): string =>
  promiseNames.flatMap(([promise, name]) => (servicePromise[promise] ? name : [])).join('·')

export const limitType = ({ minOrderCount, maxOrderCount }: PurchaseLimit): number =>
  (minOrderCount ? 1 : 0) + (maxOrderCount ? 2 : 0)
