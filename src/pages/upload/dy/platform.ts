/*
 * Describes Douyin to the common upload page: its fixed properties, the starting values of rules
 * and services, and the steps that prepare a shop. `createShop` fills in the fields that the other
 * code relies on, `loadShopRule` adds the shop's rectify rule, and `initShop` completes the phone
 * number and checks the size chart against the form's category rules.
 */
import { $api } from '@/project/api'
import { platformCode, platformName } from '@/project/records/platforms'
import { $user } from '@/project/user'
import { hintsFor5M } from '../common/pictureHints'
import type { UploadPlatform } from '../common/platform'
import { mainPictures, usualRules } from '../common/rules'
import { dyCategory } from './category'
import { createService, NO_BRAND, type DyForm, type DyShop } from './service'
import { confirmSizeChart } from './sizeCharts'

export const dyPlatform: UploadPlatform<DyForm> = {
  platform_name: platformName(platformCode.douyin),
  platform_code: 'dy',
  platform_type: platformCode.douyin,
  nullBrandValue: { brand_id: NO_BRAND, name_cn: '无', name_en: '' },
  pictureHints: hintsFor5M,
  hasVideo: true,
  mentionsSizeCharts: true,
  category: dyCategory,

  createRules() {
    const usual = usualRules()
    return {
      ...usual,
      goods_images_rule: mainPictures(5),
      product_spec_rule: { ...usual.product_spec_rule, required_spec_details: [] },
      component_template_rule: { is_show: false, must_input: false, support_template_sub_type: '' },
    }
  },
  createService,

  createShop(shop) {
    const { size_info_template_id, server_mobile }: Partial<DyShop> = shop
    return {
      ...shop,
      size_info_template_id: size_info_template_id || '',
      size_info_template_name: '',
      server_mobile: String(server_mobile ?? ''),
    }
  },

  async loadShopRule(shop) {
    const { data } = await $api.upload.loadDyShopUploadStatus({
      pt_id: platformCode.douyin,
      shop_id: shop.id,
    })
    shop.audit_auto_rectify_rule = data.audit_auto_rectify_rule
  },

  initShop(shop, form) {
    // `createShop` turns a missing number into an empty string, which `||=` replaces with the
    // user's own mobile. A number that the shop has already is kept.
    shop.server_mobile ||= $user.getUser()?.mobile ?? ''
    return confirmSizeChart(shop, form)
  },
}
