/** The SKUs of warehouse goods. They have one price and no stock to set, and are known by their `key_name`. */
import { toAmount } from '@/common/money'
import { MISSING } from '@/common/shown'
import { priceRange } from '@/components/zrmrv/upload/common/common'
import { multiplySkuList, priceLimits, skuSpecs } from '@/components/zrmrv/upload/common/sku'
import { isSameId } from '@/project/records/common'
import type { SpecValue, UploadSku, UploadSpec } from '@/project/records/upload'
import type { SupplierItem, WarehouseGoodsItem, WarehouseSpec } from '@/project/records/warehouse'
import type { GoodsForm } from './form'

type Grid = Pick<GoodsForm, 'goods_sn' | 'code_start' | 'spec_list' | 'sku_list'>
type Supplier = Pick<SupplierItem, 'supplier_name'>

/** Without a wholesale `price` the SKU sheets show neither that nor the stock. */
const blank = { price: 0, sku_d_price: 0, sku_price: 0, store_count: 0, status: '' } as const

const keyOf = (values: SpecValue[]): string => values.map(({ value }) => value).join('_')

/** What the codes of all SKUs begin with. */
export const codeStart = ({ goods_sn }: Pick<Grid, 'goods_sn'>, supplier?: Supplier): string =>
  `${supplier?.supplier_name ?? ''}#${goods_sn}#`

/** After a value was added (1) or deleted (-1). Only an added value brings new SKUs; the others stay as they are. */
export function updateSkuListBySpecValue(grid: Grid, change: 1 | -1, supplier: Supplier | undefined): void {
  const present = new Map(grid.sku_list.map((sku) => [sku.key_name, sku]))
  grid.code_start = codeStart(grid, supplier)
  grid.sku_list = multiplySkuList(grid.spec_list).flatMap((values): UploadSku[] => {
    const key_name = keyOf(values)
    const specs = skuSpecs(grid.spec_list, values)
    const kept = present.get(key_name)
    if (kept) return [{ ...kept, specs }]
    if (change < 0) return []
    return [{ ...blank, key_name, specs, sku_code: grid.code_start + key_name, image: values[0].image }]
  })
}

/** Once supplier or goods number are others than before, all codes follow, also those that were typed by hand. */
export function updateSkuCodes(grid: Grid, supplier: Supplier | undefined): void {
  const start = codeStart(grid, supplier)
  if (!supplier || !grid.goods_sn || !grid.sku_list.length || start === grid.code_start) return
  for (const sku of grid.sku_list) sku.sku_code = start + sku.key_name
  grid.code_start = start
}

/** A spec that the category has dropped stays with the goods whose SKUs are made of it. */
const droppedSpec = ({ spec_id, spec_name, is_upload_image }: WarehouseSpec): UploadSpec => ({
  spec_id,
  spec_name: spec_name || MISSING,
  is_upload_image,
  support_diy: true,
  property_values: [],
  property_groups: [],
  property_groups_field: [],
  list: [],
})

/** A SKU's key names a value of each spec. The category may list its specs in another order by now. */
function sortByKey(specs: UploadSpec[], key_name = ''): UploadSpec[] {
  const key = `_${key_name}_`
  const placeOf = ({ list }: UploadSpec): number => {
    const places = list.map(({ value }) => key.indexOf(`_${value}_`)).filter((place) => place >= 0)
    return Math.min(key.length, ...places)
  }
  return specs.sort((one, other) => placeOf(one) - placeOf(other))
}

/** Gives the specs the values of the saved goods, and takes over their SKUs. */
export function restoreGrid(grid: Grid, goods: Pick<WarehouseGoodsItem, 'specs' | 'sku_list'>): void {
  const isOf = (spec: UploadSpec) => (saved: WarehouseSpec) => isSameId(saved.spec_id, spec.spec_id)
  const dropped = goods.specs.filter((saved) => !grid.spec_list.some((spec) => isOf(spec)(saved)))
  const specs = [...grid.spec_list, ...dropped.map(droppedSpec)]
  for (const spec of specs) {
    const { spec_id, spec_name } = spec
    const saved = goods.specs.find(isOf(spec))?.list ?? []
    spec.list = saved.map(({ value, url }) => ({ spec_id, spec_name, value_id: 0, value, image: url }))
  }
  grid.spec_list = sortByKey(specs, goods.sku_list[0]?.key_name)
  // A value may hold "_" itself, so a key is taken apart only when no combination has it.
  const combinations = new Map(multiplySkuList(grid.spec_list).map((values) => [keyOf(values), values]))
  grid.sku_list = goods.sku_list.map(({ key_name, store_count, price, sku_price, sku_code, img_url }) => ({
    ...blank,
    key_name,
    store_count,
    sku_d_price: toAmount(price),
    sku_price: toAmount(sku_price),
    sku_code,
    image: img_url,
    specs: skuSpecs(
      grid.spec_list,
      combinations.get(key_name) ?? key_name.split('_').map((value) => ({ value })),
    ),
  }))
}

/** Empty while there is no SKU. */
export const betweenPrice = (skus: UploadSku[]): string =>
  skus.length > 0 ? priceRange(...priceLimits(skus)) : ''
