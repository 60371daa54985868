import { platformCode } from '@/project/records/platforms'
import { checkStandardValues, salePriceCheck, type CheckRules } from '../common/submit/checks'
import { checkRequiredMaterials } from '../common/submit/materials'
import type { SubmitSteps } from '../common/submit/steps'
import { dyProduct } from './product'
import { isPresale, presellDelay, type DyForm } from './service'
import { isRecommended } from './usePrediction'

const checks: CheckRules<DyForm> = {
  backendName: '抖店',
  soldPriceTitle: '售卖价',
  brand: 'always',
  properties: checkRequiredMaterials,
  spec: checkStandardValues,
  skuPrices: salePriceCheck('售卖价'),

  shop({ error }, shop, { uploadRules }) {
    const { is_show, must_input } = uploadRules.component_template_rule
    // A category can require a size chart without showing its row. The user couldn't choose one then.
    if (is_show && must_input && !shop.size_info_template_id)
      error('当前分类下尺码模板不能为空，请选择模板！模板可以到”抖店“后台进行添加')
    if (!shop.server_mobile.trim()) error('客服电话为空，请完善！')
  },

  service({ error }, { serviceDatas: service }) {
    const { presell_delay: delay, order_limit: limit } = service
    if (isPresale(service)) {
      if (!service.presell_end_time) error('预售结束时间不能为空，请选择结束时间！')
      if (delay < presellDelay.min || delay > presellDelay.max)
        error('预售结束时间后发货天数异常，选择范围为2-15天！')
    }
    if (limit.maximum_per_order > limit.limit_per_buyer) error('每次限购件数不能超过累计限购件数！')
    if (limit.minimum_per_order > limit.limit_per_buyer) error('每次至少购买件数不能超过累计限购件数！')
  },
}

export const dySubmit: SubmitSteps<DyForm> = {
  checks,
  video: 'asks',
  needsFolder: true,
  sendsExtraPictures: true,
  addressField: 'image_url',

  /** An uploaded video becomes a material. The product contains the id of the video that Douyin makes from it. */
  async finishVideo(material_id, shop, calls) {
    const { data } = await calls.loadDyUploadVideoInfo({ shopId: shop.id, materialId: material_id })
    return { upload_id: material_id, upload_url: data.Vid }
  },

  payload(form, shop, task) {
    const up_data = dyProduct(form, shop, task)
    return { attr_list: up_data.attr_list, up_data }
  },

  /** Douyin has to be told if the category is none of the recommended ones. */
  async notifyPlatform(form, shop, calls) {
    if (isRecommended(form)) return
    await calls.submitRejectionRecommendCategoryReason({
      pt_id: platformCode.douyin,
      shop_id: shop.id,
      recommend_id: form.prediction?.id ?? '',
      rejection_reason_code: 1,
      product_category_name: form.uploadDatas.path,
      reason: '',
    })
  },

  refusalText: (msg) =>
    msg.includes('outProductId或者outerProductId已经存在')
      ? '商品已上传过了，如需重复上传请修改外部编码或者到【抖店商家后台】修改商品编码或者删除商品！'
      : msg,
}
