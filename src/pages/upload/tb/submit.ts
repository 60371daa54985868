import { getTextLength } from '@/components/zrmrv/utils/utils'
import { isPrice } from '@/common/money'
import { isBelowWholesale, type CheckRules } from '../common/submit/checks'
import { checkMaterialShares } from '../common/submit/materials'
import { brandFailureText } from '../common/submit/refusals'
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
    if (measure && !(shop.template_value > 0)) error(`当前运费模板需要填写 ${measure.title}以计算运费`)
  },

  properties: checkMaterialShares,

  afterProperties({ error }, { uploadRules, uploadDatas }) {
    if (uploadRules.auth_ccc_code_rule?.is_required && !uploadDatas.ccc_code) error('3C证书编号不能为空！')
  },

  afterPictures({ error }, { uploadRules, uploadDatas }) {
    const longest = uploadRules.desc_text_rule.input_max_num
    if (getTextLength(uploadDatas.desc_content) > longest) error(`商品详情描述长度不能超过${longest}！`)
  },

  skuPrices({ error, warning }, sku, form) {
    if (!isPrice(sku.sku_price)) error('未设置拼单价！')
    if (isBelowWholesale(sku, form)) warning('单买价小于商品批发价，请谨慎设置！')
  },
}

export const tbSubmit: SubmitSteps<TbForm> = {
  checks,
  video: 'never',
  settleValueIds: giveLocalValueIds,
  folder: true,
  extraPictures: true,
  addressField: 'image_url',
  payload: (form, shop, task) => ({ up_data: tbProduct(form, shop, task) }),
  failureText: brandFailureText,
}
