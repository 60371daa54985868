import { reactive, shallowRef } from 'vue'
import {
  createGoodsUploadDatas,
  initGoodsDatas,
  profitFormula,
} from '@/components/zrmrv/upload/common/common'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { defaultMarket } from '@/project/records/markets'
import { shopType } from '@/project/records/platforms'
import { goodsSource, type SourceGoods, type UploadConfig, type UploadShop } from '@/project/records/upload'
import { startCategory } from './categoryParts'
import type { UploadForm } from './form'
import type { UploadPlatform } from './platform'
import { checkShops, loadShopsFor, toUploadShop, usableShops } from './shops'
import { useUploadProgress } from './submit/useUploadProgress'

/** Stands for the routes of all upload pages: they have the same query. */
export type UploadRoute = '/pages/upload/pdd/pdd'

type Source = Pick<UploadForm, 'type' | 'site_code' | 'goods_id'>

function createForm(
  platform: UploadPlatform,
  source: Source,
  goods: SourceGoods,
  config: UploadConfig,
  shopList: UploadShop[],
): UploadForm {
  const dataItem = initGoodsDatas(goods)
  const uploadRules = platform.createRules()
  Object.assign(uploadRules.goods_sku_rule, {
    lirun_formula: profitFormula(config),
    store_count: Math.trunc(Number(config.store)) || 0,
    max_price: dataItem.max_price,
    min_price: dataItem.min_price,
    between_price: dataItem.between_price,
  })
  for (const shop of shopList) shop.goods_title = goods.title
  const uploadDatas = createGoodsUploadDatas(dataItem, uploadRules)
  const { pt_c_id, pt_c_id_path } = uploadDatas
  if (platform.sendsCategoryPath && !isSameId(pt_c_id_path.at(-1), pt_c_id)) uploadDatas.pt_c_id = 0
  return {
    ...source,
    dataItem,
    uploadDatas,
    uploadRules,
    shopList,
    serviceDatas: platform.createService(),
  }
}

const lacksId = ({ id }: { id?: unknown }): boolean => (id ?? '') === ''

/**
 * Loads the goods, the user's defaults and the shops. The form is undefined until it is clear that the goods can be listed
 * in one of the shops. If an earlier upload has to be shown first, the page calls `load` afterwards. `predicts`: the platform
 * may recommend another category than the goods' own.
 */
export function useOpening<Form extends UploadForm>(
  page: Page<UploadRoute>,
  platform: UploadPlatform<Form>,
  predicts: boolean,
) {
  const { id = '', type, site } = page.query
  const source = {
    goods_id: id,
    type: Number(type ?? goodsSource.market),
    site_code: type === undefined ? '' : site || defaultMarket.code,
  }
  const { platform_name: name, platform_type: pt_id } = platform
  const upload = useUploadProgress(source, pt_id)
  /** On an earlier page, the user may have chosen another category too. */
  const mayChangeCategory = predicts || upload.isContinued
  const form = shallowRef<Form>()

  async function loadShops() {
    const { data } = await loadShopsFor(id, platform)
    const shops = data.map((shop) => platform.createShop(toUploadShop(shop)))
    return { shops, checks: checkShops(shops, platform) }
  }

  /** Doesn't wait for the checks of the shops. Usually the first ticked one builds the form. */
  function startFirstCategory(created: UploadForm): void {
    const { uploadDatas, dataItem: goods, shopList } = created
    const { pt_c_id: cate_id, path } = uploadDatas
    const shop = shopList.find(({ checked }) => checked) ?? shopList[0]
    // The user may decide against goods that are partly out of stock.
    if (mayChangeCategory || !cate_id || !shop || goods.is_sku_stock) return
    const load = startCategory(platform.category, { shop, cate_id, path, goods })
    created.firstCategory = { cate_id, shop, load }
  }

  async function load(): Promise<Form | undefined> {
    page.showLoading('正在加载商品信息。。')
    const [{ data: goods }, { data: config }, { shops, checks }] = await Promise.all([
      $api.upload.loadUploadGoods(
        { goods_id: id, pt_id, shop_type: shopType.taobao },
        source.type,
        source.site_code,
      ),
      $api.upload.loadUploadConfig({ pt_id }),
      loadShops(),
    ])
    if (lacksId(goods) || lacksId(config)) return undefined
    try {
      // A `Form`, since its rules, services and shops come from this platform.
      const created = reactive(createForm(platform, source, goods, config, shops)) as Form
      startFirstCategory(created)
      await checks
      // When the shop can be used again, its category is loaded anew: it may have failed for the same reason.
      if (created.firstCategory?.shop.disable) created.firstCategory = undefined
      return created
    } catch (error) {
      console.error('The goods cannot be listed', error)
      return undefined
    }
  }

  async function waitForUsableShop(shops: UploadShop[]): Promise<boolean> {
    while (usableShops(shops).length === 0) {
      const answer = await page.confirm({
        title: '提示',
        content: '当前未检测到可用状态的店铺，请检测店铺授权状态或者网络状态？',
        cancelText: '返回',
        confirmText: '重新加载',
      })
      if (answer !== 'confirm') return false
      page.showLoading()
      await checkShops(shops, platform)
      page.hideLoading()
    }
    return true
  }

  async function canBeListed({ shopList, dataItem }: Form): Promise<boolean> {
    if (shopList.length === 0) {
      const content = `当前账户尚未绑定${name}店铺，请前往电脑端->”上传管理“->“${name}上货“->”店铺管理“进行绑定！`
      await page.alert({ title: '提示', content })
      return false
    }
    if (dataItem.is_order === 0) {
      const content = '非常抱歉，检测到当前商品不支持代发，暂不支持上货！'
      await page.alert({ title: '商品提示', content, confirmText: '返回' })
      return false
    }
    return waitForUsableShop(shopList)
  }

  const opening = useLoad(page, load, {
    immediate: !upload.isContinued,
    needs: () => id,
    async onSuccess(loaded) {
      if (!(await canBeListed(loaded))) return page.close()
      form.value = loaded
    },
  })

  return { form, upload, load: () => opening.reload() }
}
