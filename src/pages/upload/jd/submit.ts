/*
 * Supplies the JD part of an upload: which complaints a form causes, and how form, shop and task
 * become a product. The rules add dispatch time, spec units and material shares to the common
 * checks, and the payload repeats the product's `attr_list` beside the product.
 */
import { checkStandardValues, salePriceCheck, type CheckRules } from '../common/submit/checks'
import { checkRequiredMaterials } from '../common/submit/materials'
import type { SubmitSteps } from '../common/submit/steps'
import { skuPictures } from './pictures'
import { giveValueIds, jdProduct } from './product'
import type { JdForm } from './service'

const checks: CheckRules<JdForm> = {
  backendName: '京东',
  soldPriceTitle: '售卖价',
  brand: 'always',
  properties: checkRequiredMaterials,

  shop({ error }, { promise_id }) {
    if (!promise_id) error('发货时效不能为空，请选择')
  },

  spec(report, spec) {
    const { spec_name, list, property_unit_id } = spec
    checkStandardValues(report, spec)
    // Without a unit id the loop runs over an empty list, so units are demanded only for specs
    // that have one.
    for (const { value, unit_value } of property_unit_id ? list : []) {
      if (!unit_value) report.error(`规格[${spec_name}]内规格值“${value}”未填写规格单位，请添加！`)
    }
  },

  skuPrices: salePriceCheck('售卖价'),
}

export const jdSubmit: SubmitSteps<JdForm> = {
  checks,
  video: 'never',
  needsFolder: true,
  sendsExtraPictures: false,
  addressField: 'image_url',
  setValueIds: giveValueIds,
  skuPictures,

  payload(form, shop, task) {
    const up_data = jdProduct(form, shop, task)
    return { attr_list: up_data.attr_list, up_data }
  },
}
