/** The form of the warehouse goods editor. */
import { isPrice } from '@/common/money'
import { emptyPropertyList } from '@/components/zrmrv/upload/common/common'
import { uploadModules } from '@/components/zrmrv/upload/modules'
import { getTextLength } from '@/components/zrmrv/utils/utils'
import type { Id } from '@/project/records/common'
import type { MarketCategoryRules } from '@/project/records/marketCategory'
import { platformCode } from '@/project/records/platforms'
import type { CategoryNode } from '@/project/records/site'
import {
  pictureKind,
  type PictureKind,
  type PictureRule,
  type PlatformCategory,
  type UploadDatas,
  type UploadPicture,
  type UploadRules,
} from '@/project/records/upload'
import type { SupplierItem, WarehouseGoodsItem, WarehousePicture } from '@/project/records/warehouse'

export interface GoodsForm extends Pick<
  UploadDatas,
  | 'pt_c_id'
  | 'path'
  | 'goods_sn'
  | 'goods_images'
  | 'desc_images'
  | 'property_list'
  | 'spec_list'
  | 'sku_list'
> {
  goods_title: string
  remark: string
  /** The goods that the form was filled from. */
  savedGoods?: WarehouseGoodsItem
  /** What the SKU codes in the form start with: supplier and goods number when the codes were created. */
  code_prefix: string
}

export const uploadRules = {
  goods_title_rule: { input_max_num: 60 },
  goods_images_rule: { select_max_num: 5, limit_scale: false, scale_list: ['1:1'] },
  desc_images_rule: { select_max_num: 50, limit_scale: false },
  sku_images_rule: { select_max_num: 1, limit_scale: false },
  /** Users can add spec values, but no specs: these come from the category. */
  product_spec_rule: {
    support_property_diy: false,
    max_spec_num_limit: 3,
    required_spec_details: [],
    custom_spec_details: [],
  },
} satisfies Partial<UploadRules>

export function pictureRule(kind: PictureKind): PictureRule {
  if (kind === pictureKind.main) return uploadRules.goods_images_rule
  return kind === pictureKind.detail ? uploadRules.desc_images_rule : uploadRules.sku_images_rule
}

/** Tells Taobao from Tmall. The market's converter ignores it. */
const SHOP_TYPE = 1

export const emptyCategoryFields = () =>
  ({
    pt_c_id: 0,
    path: '',
    property_list: emptyPropertyList(),
    spec_list: [],
    sku_list: [],
  }) satisfies Partial<GoodsForm>

const toPictures = (pictures: WarehousePicture[] = []): UploadPicture[] =>
  pictures.filter(({ url }) => url).map(({ url, w = 0, h = 0 }) => ({ image: url, w, h }))

/** Without properties, specs and SKUs, which need the category's rules. */
export const createForm = (goods?: WarehouseGoodsItem): GoodsForm => ({
  ...emptyCategoryFields(),
  savedGoods: goods,
  // The server may send "0", which is truthy.
  pt_c_id: Number(goods?.cate_id) === 0 ? 0 : (goods?.cate_id ?? 0),
  path: goods?.cate_path ?? '',
  goods_title: goods?.title ?? '',
  goods_sn: goods?.goods_sn ?? '',
  remark: goods?.remark ?? '',
  code_prefix: '',
  goods_images: toPictures(goods?.goods_image),
  desc_images: toPictures(goods?.image_desc),
})

/** The category's properties with the values of the saved goods, and its specs without values. */
export function categoryFields({ attrs, specs }: MarketCategoryRules, goods?: WarehouseGoodsItem) {
  const properties = uploadModules.createCategoryProperties(platformCode.market, SHOP_TYPE, attrs)
  const attr = goods?.attr.map(({ attr_name, attr_value }) => ({ attr_name, value: attr_value }))
  const rules = { product_spec_rule: { required_spec_details: specs } }
  return {
    property_list: uploadModules.matchCategroyProperties({ attr }, properties),
    spec_list: uploadModules.createCategorySpecs(platformCode.market, SHOP_TYPE, goods, { rules }),
  } satisfies Partial<GoodsForm>
}

/** Converts a site's categories for the category sheet. */
export const toCategories = (nodes: CategoryNode[] = [], p_id: Id = 0): PlatformCategory[] =>
  nodes.map(({ id, title, children }) => ({
    id,
    p_id,
    name: title,
    cate_name: title,
    children: toCategories(children, id),
  }))

/** Returns the first validation error, or ''. Required properties may be empty. */
export function validateGoods(form: GoodsForm, supplier: SupplierItem | undefined): string {
  if (!supplier?.id) return '信息有误，供货来源不能为空！'
  if (!form.pt_c_id) return '信息有误，商品分类不能为空！'
  const needed = [form.goods_images, form.desc_images, form.goods_title, form.goods_sn, form.sku_list]
  const isTooLong = getTextLength(form.goods_title) > uploadRules.goods_title_rule.input_max_num
  if (isTooLong || needed.some(({ length }) => length === 0)) return '信息有误，请完善商品信息！'
  return form.sku_list.every(({ sku_price }) => isPrice(sku_price)) ? '' : '信息有误，请检查SKU！'
}
