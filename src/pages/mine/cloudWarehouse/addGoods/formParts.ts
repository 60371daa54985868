/*
 * Splits the goods form into four parts, each with a `read` that takes a snapshot of what was
 * typed and an `enter` that writes such values back into the live form. The parts share `form` and
 * `suppliers`, so their order matters: entering specs rebuilds the SKU list with the supplier
 * chosen at that time, and SKU values reach only SKUs that are in the list by then. Goods
 * therefore belong before specs, and specs before SKUs.
 */
import {
  enterProperties,
  enterSpecs,
  enterValues,
  partOf,
  propertyValues,
  specValues,
  valuesByKey,
  valuesOf,
} from '@/components/upload/typedFields'
import type { FormPart } from '@/components/upload/useTypedParts'
import { isSameId, type Id } from '@/project/records/common'
import type { Suppliers } from '../common/useSuppliers'
import type { GoodsForm } from './form'
import { updateSkuListBySpecValue } from './grid'

const goodsFields: (keyof GoodsForm)[] = [
  'pt_c_id',
  'path',
  'goods_title',
  'goods_sn',
  'remark',
  'goods_images',
  'desc_images',
]

/** What the user can change in the editor. */
export function formParts(form: GoodsForm, suppliers: Pick<Suppliers, 'chosen' | 'list'>) {
  const specTexts = () => form.spec_list.flatMap(({ list }) => list.map(({ value }) => value))

  return {
    goods: {
      read: () => ({ ...valuesOf(form, goodsFields), supplier_id: JSON.stringify(suppliers.chosen?.id) }),
      enter({ supplier_id, ...changes }) {
        enterValues(form, changes)
        // Without a chosen supplier, `JSON.stringify` gave `undefined`, and there is nothing to
        // parse. An id that is no longer in the list keeps the current choice.
        if (typeof supplier_id !== 'string') return
        const chosen = JSON.parse(supplier_id) as Id
        suppliers.chosen = suppliers.list.find(({ id }) => isSameId(id, chosen)) ?? suppliers.chosen
      },
    },
    properties: {
      read: () => propertyValues(form.property_list),
      enter: (changes) => enterProperties(form.property_list, changes),
    },
    specs: {
      read: () => specValues(form.spec_list),
      enter(changes) {
        // Must be read before `enterSpecs` changes the form. Replacing 蓝 by 白 counts as an
        // addition, so the missing SKUs are created; if values only disappear, none are.
        const before = specTexts()
        enterSpecs(form, changes)
        const hasAdded = specTexts().some((value) => !before.includes(value))
        updateSkuListBySpecValue(form, hasAdded ? 1 : -1, suppliers.chosen)
      },
    },
    skus: {
      read: () =>
        valuesByKey(
          form.sku_list,
          ({ key_name }) => key_name,
          (sku) => valuesOf(sku, ['sku_price', 'sku_code']),
        ),
      enter(changes) {
        for (const sku of form.sku_list) enterValues(sku, partOf(changes, sku.key_name))
      },
    },
  } satisfies Record<string, FormPart>
}
