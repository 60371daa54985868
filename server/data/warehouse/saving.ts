/*
 * Turns the form for the user's own goods into a complete record, for new goods and for edits
 * alike. `ownGoodsFrom` checks the supplier and category first, since the specs depend on the
 * category, and leaves pictures and SKUs to the helpers. It stores nothing and doesn't touch
 * `before`, so a refusal halfway leaves the old goods as they were.
 */
import type { WarehouseGoodsBody, WarehousePictureBody } from '../../../src/project/records/warehouse'
import { refuse } from '../../reply'
import { categoriesOf, leavesOf } from '../categories'
import { now } from '../clock'
import { fen } from '../wallet'
import type { OwnGoods, OwnSku } from './goods'
import { type AtSite, nextId } from './site'
import { specsIn } from './categoryRules'
import { findSupplier } from './suppliers'

type Body = Partial<WarehouseGoodsBody>

function picturesFrom(sent: WarehousePictureBody[] = [], name: string) {
  if (!sent.length) refuse(`请上传${name}`)
  if (!sent.every(({ url, image_id }) => url && image_id)) refuse(`${name}不在图片空间内`)
  return sent.map(({ url, image_id }) => ({ url, image_id, w: 800, h: 800 }))
}

/** SKUs with the same `key_name` as before keep their id and stock. */
function skusFrom(call: AtSite, { items = [] }: Body, before: OwnSku[]): OwnSku[] {
  if (!items.length) refuse('请设置商品规格')
  // A renamed SKU counts as removed too, since only `key_name` links it to the old one. Without
  // stock it may go.
  const dropped = before.find(
    ({ keyName, stock }) => stock > 0 && !items.some((one) => one.key_name === keyName),
  )
  if (dropped) refuse(`规格${dropped.keyName}还有库存，不能删除`)
  return items.map(({ key_name, price, sku_code, image_url }) => {
    // The defaults apply only without a match, so `nextId` isn't called for SKUs that exist
    // already.
    const { id = nextId(call), stock = 0 } = before.find(({ keyName }) => keyName === key_name) ?? {}
    // Also refuses a missing price, which a check for `price <= 0` would let through.
    if (!(price > 0)) refuse(`规格${key_name}的价格必须大于0`)
    return { id, stock, keyName: key_name, code: sku_code, price: fen(price), picture: image_url }
  })
}

/** The goods in the request: new ones, or the changed version of `before`. */
export function ownGoodsFrom(call: AtSite, body: Body, before?: OwnGoods): OwnGoods {
  const supplier = findSupplier(call, Number(body.supplier_id))
  // Goods may stay with a supplier that has closed since, but none can be moved to it.
  if (!supplier.isEnabled && supplier.id !== before?.supplierId) refuse('该供应商已关闭')
  // Only categories at the lowest level match, by the last entry of their path.
  const categories =
    leavesOf(categoriesOf(call.site)).find((one) => one[one.length - 1].id === Number(body.cate_id)) ??
    refuse('商品分类不存在')
  return {
    id: before?.id ?? nextId(call),
    site: call.site,
    supplierId: supplier.id,
    categories,
    title: body.title || refuse('请填写商品标题'),
    number: body.goods_sn || refuse('请填写商品货号'),
    remark: body.remark ?? '',
    folderId: Number(body.fol_id) || refuse('图片文件夹不存在'),
    attrs: body.attr ?? [],
    pictures: picturesFrom(body.goods_image, '商品主图'),
    detailPictures: picturesFrom(body.image_desc, '商品详情图'),
    specs: specsIn(categories)
      .map((spec) => ({ ...spec, list: body.specs?.[spec.spec_id] ?? [] }))
      .filter(({ list }) => list.length),
    skus: skusFrom(call, body, before?.skus ?? []),
    createdAt: before?.createdAt ?? now(),
    updatedAt: now(),
  }
}
