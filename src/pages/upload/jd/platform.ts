/*
 * Describes JD to the shared upload page: its names, options and category source, and how the
 * rules, the service and each shop start out.
 */
import { platformCode, platformName } from '@/project/records/platforms'
import { hintsFor5M } from '../common/pictureHints'
import type { UploadPlatform } from '../common/platform'
import { usualRules } from '../common/rules'
import { categoryRules, jdCategory } from './category'
import { initPromise } from './promises'
import { createService, type JdForm } from './service'

export const jdPlatform: UploadPlatform<JdForm> = {
  platform_name: platformName(platformCode.jd),
  platform_code: 'jd',
  platform_type: platformCode.jd,
  mainPicturesName: 'SPU主图',
  pictureHints: hintsFor5M,
  mentionsSizeCharts: true,
  preparesOnlyTickedShops: true,
  specPictureLists: true,
  category: jdCategory,

  createRules: () => ({
    ...usualRules(),
    ...categoryRules([]),
    goods_sn_rule: { input_max_num: 60 },
    sold_price_rule: { price_title: '京东价', price_formula: '' },
  }),
  createService,
  // `promise_list` has to exist from the start, because `loadPromises` looks up the category in it
  // before any request. Id 0 means that no promise is chosen, so `initPromise` takes the first.
  createShop: (shop) => ({ ...shop, promise_list: {}, promise_id: 0, promise_name: '' }),
  initShop: initPromise,
}
