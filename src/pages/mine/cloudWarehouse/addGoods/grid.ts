/** Specs and SKUs of warehouse goods. A SKU has one price, no stock to set, and is identified by its `key_name`. */
import { toAmount } from '@/common/money'
import { MISSING } from '@/common/shown'
import { priceRange } from '@/components/zrmrv/upload/common/common'
import { multiplySkuList, priceLimits, skuSpecs } from '@/components/zrmrv/upload/common/sku'
import { isSameId } from '@/project/records/common'
import type { UploadSku, UploadSpec, UploadSpecValue } from '@/project/records/upload'
import type { SupplierItem, WarehouseGoodsItem, WarehouseSpec } from '@/project/records/warehouse'
import type { GoodsForm } from './form'

type Grid = Pick<GoodsForm, 'goods_sn' | 'code_prefix' | 'spec_list' | 'sku_list'>
type Supplier = Pick<SupplierItem, 'supplier_name'>
type SavedGoods = Pick<WarehouseGoodsItem, 'goods_sn' | 'specs' | 'sku_list'>

/** While `price` is 0, the SKU sheets hide wholesale price and stock. */
const emptySku = { price: 0, sku_d_price: 0, sku_price: 0, store_count: 0, status: '' } as const

const keyNameOf = (values: UploadSpecValue[]): string => values.map(({ value }) => value).join('_')

/** All SKU codes start with supplier and goods number. */
export const skuCodePrefix = ({ goods_sn }: Pick<Grid, 'goods_sn'>, supplier?: Supplier): string =>
  `${supplier?.supplier_name ?? ''}#${goods_sn}#`

/**
 * Updates the SKUs after a spec value was added (1) or deleted (-1). SKUs that still exist keep price and code. Only
 * an added value creates SKUs: after a deletion, combinations that the saved goods lack must not appear.
 */
export function updateSkuListBySpecValue(grid: Grid, change: 1 | -1, supplier: Supplier | undefined): void {
  const existing = new Map(grid.sku_list.map((sku) => [sku.key_name, sku]))
  grid.code_prefix = skuCodePrefix(grid, supplier)
  grid.sku_list = multiplySkuList(grid.spec_list).flatMap((values): UploadSku[] => {
    const key_name = keyNameOf(values)
    const specs = skuSpecs(grid.spec_list, values)
    const sku = existing.get(key_name)
    if (sku) return [{ ...sku, specs }]
    if (change < 0) return []
    return [{ ...emptySku, key_name, specs, sku_code: grid.code_prefix + key_name, image: values[0].image }]
  })
}

/** After a change of supplier or goods number, all SKU codes are created anew, also those typed by hand. */
export function updateSkuCodes(grid: Grid, supplier: Supplier | undefined): void {
  const prefix = skuCodePrefix(grid, supplier)
  if (!supplier || !grid.goods_sn || !grid.sku_list.length || prefix === grid.code_prefix) return
  for (const sku of grid.sku_list) sku.sku_code = prefix + sku.key_name
  grid.code_prefix = prefix
}

/** A saved spec that the category no longer has. */
const removedSpec = ({ spec_id, spec_name, is_upload_image }: WarehouseSpec): UploadSpec => ({
  spec_id,
  spec_name: spec_name || MISSING,
  is_upload_image,
  support_diy: true,
  property_values: [],
  property_groups: [],
  property_groups_field: [],
  list: [],
})

/** Sorts the specs as a SKU's `key_name` lists their values. The category may have another order by now. */
function sortByKeyName(specs: UploadSpec[], key_name = ''): UploadSpec[] {
  const key = `_${key_name}_`
  const positionOf = ({ list }: UploadSpec): number => {
    const positions = list.map(({ value }) => key.indexOf(`_${value}_`)).filter((position) => position >= 0)
    return Math.min(key.length, ...positions)
  }
  return [...specs].sort((one, other) => positionOf(one) - positionOf(other))
}

/** The category's specs, and those that only the saved goods have, all with the saved values. */
function restoreSpecs(categorySpecs: UploadSpec[], { specs: saved, sku_list }: SavedGoods): UploadSpec[] {
  const removed = saved.filter(
    (spec) => !categorySpecs.some(({ spec_id }) => isSameId(spec_id, spec.spec_id)),
  )
  const specs = [...categorySpecs, ...removed.map(removedSpec)].map((spec) => {
    const { spec_id, spec_name } = spec
    const values = saved.find((one) => isSameId(one.spec_id, spec_id))?.list ?? []
    return {
      ...spec,
      list: values.map(({ value, url }) => ({ spec_id, spec_name, value_id: 0, value, image: url })),
    }
  })
  return sortByKeyName(specs, sku_list[0]?.key_name)
}

function restoreSkus(specs: UploadSpec[], saved: SavedGoods['sku_list']): UploadSku[] {
  const combinations = new Map(multiplySkuList(specs).map((values) => [keyNameOf(values), values]))
  // A value may contain "_" itself, so the key is split only if no combination matches.
  const valuesOf = (key_name: string) =>
    combinations.get(key_name) ?? key_name.split('_').map((value) => ({ value }))
  return saved.map(({ key_name, store_count, price, sku_price, sku_code, img_url }) => ({
    ...emptySku,
    key_name,
    store_count,
    sku_d_price: toAmount(price),
    sku_price: toAmount(sku_price),
    sku_code,
    image: img_url,
    specs: skuSpecs(specs, valuesOf(key_name)),
  }))
}

/**
 * What all saved SKU codes start with. If the supplier was renamed since, it has the former name. Undefined if codes were
 * typed by hand.
 */
function savedCodePrefix({ goods_sn, sku_list }: SavedGoods): string | undefined {
  const prefixes = sku_list.map(({ key_name, sku_code }) =>
    sku_code.endsWith(`#${goods_sn}#${key_name}`) ? sku_code.slice(0, -key_name.length) : undefined,
  )
  return prefixes.every((prefix) => prefix === prefixes[0]) ? prefixes[0] : undefined
}

/** Specs and SKUs of the saved goods, as the form edits them. */
export function restoreGrid(categorySpecs: UploadSpec[], goods: SavedGoods) {
  const spec_list = restoreSpecs(categorySpecs, goods)
  const code_prefix = savedCodePrefix(goods)
  return {
    spec_list,
    sku_list: restoreSkus(spec_list, goods.sku_list),
    ...(code_prefix && { code_prefix }),
  } satisfies Partial<Grid>
}

/** Such as "3.00-5.00", or '' without SKUs. */
export const skuPriceRange = (skus: UploadSku[]): string =>
  skus.length > 0 ? priceRange(...priceLimits(skus)) : ''
