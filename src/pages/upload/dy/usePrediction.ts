/** Asks Douyin for the right category of the goods, by their title and pictures. */
import { requestError, toRequestError } from '@/common/errors'
import { usePage } from '@/composables/usePage'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { categoryLevels, type PredictedCategory } from '@/project/records/douyin'
import { platformCode } from '@/project/records/platforms'
import { pictureKind, type ChosenCategory, type UploadGoodsItem } from '@/project/records/upload'
import { usableShops } from '../common/shops'
import type { DyForm, DyShop } from './service'

const MOST_PICTURES = 5

const picturesOf = ({ goods_image }: UploadGoodsItem) =>
  goods_image.filter(({ url, thumb_url }) => thumb_url || url).slice(0, MOST_PICTURES)

function toCategory(predicted: PredictedCategory): ChosenCategory {
  const all = categoryLevels.map((level) => ({
    id: predicted[`${level}_cid`] ?? 0,
    name: predicted[`${level}_cname`] ?? '',
  }))
  const end = all.findIndex(({ id }) => Number(id) === 0)
  const levels = end < 0 ? all : all.slice(0, end)
  return {
    id: levels.at(-1)?.id ?? 0,
    path: levels.map(({ name }) => name).join('-'),
    ids: levels.map(({ id }) => id),
  }
}

export const isRecommended = ({ prediction, uploadDatas }: DyForm): boolean =>
  Boolean(prediction?.categories.some(({ id }) => isSameId(id, uploadDatas.pt_c_id)))

const requestFor = (shop: DyShop, goods: UploadGoodsItem, images: { url: string }[]) => ({
  pt_id: platformCode.douyin,
  shop_id: shop.id,
  title: goods.title,
  goods_sn: goods.goods_sn,
  seller_name: goods.shop_name,
  images,
})

/**
 * Returns a function that loads the recommended categories. If the form's category is not among them, the user chooses
 * one. Its result is undefined if the form keeps its category.
 */
export function usePrediction(): (form: DyForm) => Promise<ChosenCategory | undefined> {
  const page = usePage()
  const openSheet = useSheet()
  /** False once the user has left or has chosen a category, which is possible after the mask has ended. */
  let isNeeded = (): boolean => false

  /**
   * Returns undefined after a failure. Shows the mask for each request anew, since together they can last longer than
   * it.
   */
  function trySend<Data>(send: () => Promise<{ data: Data }>): Promise<Data | undefined> | undefined {
    if (!isNeeded()) return undefined
    page.showLoading('预测分类上传图片中..')
    return send().then(
      ({ data }) => data,
      () => undefined,
    )
  }

  async function transferPictures(shop: DyShop, goods: UploadGoodsItem): Promise<{ url: string }[]> {
    const folder = await trySend(() => $api.upload.createImageFolderToPlatform(requestFor(shop, goods, [])))
    if (!folder?.id) return []
    const images = []
    for (const { url, thumb_url, name = '' } of picturesOf(goods)) {
      const picture = await trySend(() =>
        $api.upload.uploadImageToPlatform({
          pt_id: platformCode.douyin,
          shop_id: shop.id,
          spaceId: folder.id,
          goodsId: goods.id,
          goodsSn: goods.goods_sn,
          imageUrl: thumb_url || url,
          imageName: name,
          imageType: pictureKind.main,
        }),
      )
      if (picture?.image_url) images.push({ url: picture.image_url })
    }
    return images
  }

  /** Uses the first shop that accepts a picture. Throws an error whose message asks the user for a retry. */
  async function loadPrediction({ shopList, dataItem: goods }: DyForm): Promise<DyForm['prediction']> {
    for (const shop of usableShops(shopList)) {
      const images = await transferPictures(shop, goods)
      if (images.length === 0 || !isNeeded()) continue
      page.showLoading('预测分类中..')
      try {
        const { data } = await $api.upload.recommendUploadCategory(requestFor(shop, goods, images))
        const categories = data.categoryDetails.map(({ category_detail }) => toCategory(category_detail))
        return { id: data.recommend_id ?? '', categories: categories.filter(({ id }) => id) }
      } catch (thrown) {
        throw requestError(`当前类目预测失败，请问是否重新进行预测？\n ${toRequestError(thrown).msg}`)
      }
    }
    throw requestError('当前进行上传图片预测图片失败，请问是否重新进行预测？')
  }

  return async function predict(form): Promise<ChosenCategory | undefined> {
    if (picturesOf(form.dataItem).length === 0) return undefined
    const { pt_c_id: id, path, pt_c_id_path: ids } = form.uploadDatas
    isNeeded = () => page.isOpen && form.uploadDatas.pt_c_id === id
    try {
      form.prediction = await loadPrediction(form).finally(() => isNeeded() && page.hideLoading())
    } catch (thrown) {
      if (!isNeeded()) return undefined
      const answer = await page.confirm({ title: '类目预测失败', content: toRequestError(thrown).msg })
      return answer === 'confirm' ? predict(form) : undefined
    }
    if (!isNeeded() || isRecommended(form)) return undefined

    const chosen = await openSheet<ChosenCategory>(
      () => import('./components/CategoryRecommendPopup.vue'),
      (close) => ({ own: { id, path, ids }, categorys: form.prediction?.categories, onChange: close }),
    )
    return isSameId(chosen?.id, id) ? undefined : chosen
  }
}
