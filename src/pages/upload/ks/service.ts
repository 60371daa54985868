import type { Id } from '@/project/records/common'
import type { KsPromise, KsServiceConfig, KsServiceRule } from '@/project/records/kuaishou'
import type { ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { allowedOption, serviceOption } from '../common/services'

/** Minimal and maximal number of pieces in an order; 0 for no limit. */
export type PurchaseLimit = Pick<KsServiceRule, 'minOrderCount' | 'maxOrderCount'>

export interface KsService {
  immediatelyOnOfflineFlag: ServiceOption<number>
  /** What the user has chosen. The ticked shops decide whether it applies, see `refundOption`. */
  refundRule: Id
  promiseDeliveryTime: ServiceOption<string>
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
  refundRule: 1,
  promiseDeliveryTime: serviceOption('172800', { '24小时': '86400', '48小时': '172800' }),
  orderPurchaseLimitType: { minOrderCount: 0, maxOrderCount: 0 },
})

/** The rules of all ticked shops together: the last shop's, with the refund rules that the others have too. */
export function sharedConfig(configs: KsServiceConfig[]): KsServiceConfig | undefined {
  const last = configs.at(-1)
  const shared = last?.refundRuleList.filter((code) =>
    configs.every(({ refundRuleList }) => refundRuleList.includes(code)),
  )
  return last && { ...last, refundRuleList: shared?.length ? shared : last.refundRuleList }
}

export function refundOption({
  serviceDatas,
  uploadRules,
}: Pick<KsForm, 'serviceDatas' | 'uploadRules'>): ServiceOption {
  const codes = uploadRules.service_rule?.refundRuleList ?? []
  return allowedOption({
    value: serviceDatas.refundRule,
    options: codes.map((code) => ({ title: refundTitles[code] ?? '', value: code })),
  })
}

/** The category sets them; the user can't change them. */
export const promisesOf = ({ uploadRules }: KsForm): KsServiceRule['servicePromise'] => ({
  allergyRefund: Boolean(uploadRules.service_rule?.allergyRefund),
  brokenRefund: Boolean(uploadRules.service_rule?.brokenRefund),
  freshRotRefund: Boolean(uploadRules.service_rule?.freshRotRefund),
})

export function promisesText(form: KsForm): string {
  const promises = promisesOf(form)
  return promiseNames.flatMap(([promise, name]) => (promises[promise] ? name : [])).join('·')
}

export const limitType = ({ minOrderCount, maxOrderCount }: PurchaseLimit): number =>
  (minOrderCount ? 1 : 0) + (maxOrderCount ? 2 : 0)
