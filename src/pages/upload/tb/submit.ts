/*
 * Supplies what is special about this platform to the shared upload steps: its checks, its payload
 * and its settings. The checks report through the functions they are given and don't change the
 * form, and the payload comes from `tbProduct`.
 */
import {
  checkDescription,
  checkStandardValues,
  salePriceCheck,
  type CheckRules,
} from '../common/submit/checks'
import { checkMaterialShares } from '../common/submit/materials'
import { brandRefusalText } from '../common/submit/refusals'
import type { SubmitSteps } from '../common/submit/steps'
import { giveLocalValueIds } from '../common/submit/valueIds'
import { tbProduct } from './product'
import { freightMeasure, type TbForm } from './service'

const checks: CheckRules<TbForm> = {
  backendName: '淘宝',
  soldPriceTitle: '一口价',
  brand: 'ifRequired',

  shop({ error }, shop) {
    const measure = freightMeasure(shop)
    // The negated comparison also refuses undefined and NaN, which `<= 0` would let through.
    if (measure && !(shop.template_value > 0)) error(`当前运费模板需要填写 ${measure.title}以计算运费`)
  },

  /** Only a warning: the platform allows other values, but its size chart works only with the standard ones. */
  spec(report, spec) {
    // A spec without standard values is skipped, since there is nothing to compare with. `error`
    // is replaced by `warning` for this call only.
    if (spec.property_values.length > 0) checkStandardValues({ ...report, error: report.warning }, spec)
  },

  properties: checkMaterialShares,
  afterPictures: checkDescription,
  skuPrices: salePriceCheck('单买价', '拼单价'),

  afterProperties({ error }, { uploadRules, uploadDatas }) {
    if (uploadRules.auth_ccc_code_rule?.is_required && !uploadDatas.ccc_code) error('3C证书编号不能为空！')
  },
}

export const tbSubmit: SubmitSteps<TbForm> = {
  checks,
  video: 'never',
  setValueIds: giveLocalValueIds,
  needsFolder: true,
  sendsExtraPictures: true,
  addressField: 'image_url',
  payload: (form, shop, task) => ({ up_data: tbProduct(form, shop, task) }),
  refusalText: brandRefusalText,
}
