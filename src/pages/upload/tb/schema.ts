/** Reads a category's rules from its item schema. */
import { isSameId } from '@/project/records/common'
import { fieldOf, isRequired, type TbField, type TbOption } from '@/project/records/taobao'
import type { SchemaRules, TbCategoryRules, TbShop } from './service'

/** The rules without a category. */
export const usualCategoryRules = (): TbCategoryRules => ({
  product_spec_rule: {
    max_spec_num_limit: 3,
    support_property_diy: false,
    support_custom_input: false,
    required_spec_details: [],
    custom_spec_details: [],
  },
  product_sku_rule: { is_upload_sku_title: false, is_upload_sku_image: false },
  size_mapping_rule: undefined,
  auth_ccc_code_rule: undefined,
})

/**
 * The properties that a SKU consists of. "saleProp" can list others. Undefined if the schema describes one of them
 * nowhere.
 */
function saleProperties(listed: TbField[], skuFields: TbField[]): TbField[] | undefined {
  const props = fieldOf(skuFields, 'props')?.fields ?? []
  const ofSku = props.filter(({ id }) => id.startsWith('p-'))
  if (props.length === 0) return undefined
  if (listed.length === ofSku.length) return listed

  const found = ofSku.flatMap((prop) => {
    const options = skuFields.find(({ id }) => id.includes(prop.id))?.fields[0]?.options
    return fieldOf(listed, prop.id) ?? (options?.length ? { ...prop, options } : [])
  })
  return found.length === ofSku.length ? found : undefined
}

const isColour = ({ name }: TbField): boolean => name.includes('颜色')

function sizeMappingRule(chart: TbField): SchemaRules['size_mapping_rule'] {
  const is_required = isRequired(chart)
  const details = chart.fields.filter(isRequired)
  // A size chart needs at least one measure: without a required one, height and weight are used.
  if (is_required && !details.some(({ type }) => type === 'input'))
    details.push(
      ...chart.fields.filter(
        ({ id, type }) => type === 'input' && ['sizeMapping_shengao', 'sizeMapping_tizhong'].includes(id),
      ),
    )
  return { is_required, required_size_details: details.map(({ id, type }) => ({ id, type })) }
}

/** Undefined if the schema doesn't say what a SKU consists of. */
export function readSchema(schema: TbField[]): SchemaRules | undefined {
  const skuFields = fieldOf(schema, 'sku')?.fields ?? []
  const sale = saleProperties(fieldOf(schema, 'saleProp')?.fields ?? [], skuFields)
  if (!sale) return undefined
  const chart = fieldOf(schema, 'sizeMapping')
  return {
    product_spec_rule: {
      ...usualCategoryRules().product_spec_rule,
      // The first spec has the pictures.
      required_spec_details: [...sale.filter(isColour), ...sale.filter((field) => !isColour(field))],
    },
    product_sku_rule: {
      is_upload_sku_title: Boolean(fieldOf(skuFields, 'skuTitle')),
      is_upload_sku_image: Boolean(fieldOf(skuFields, 'skuPicture')),
    },
    size_mapping_rule: chart && sizeMappingRule(chart),
  }
}

export const isTicked = ({ category_list }: TbShop, option: TbOption): boolean =>
  category_list.some(({ value }) => isSameId(value, option.value))

/** Updates the shop's own categories, which every schema contains. Those that still exist stay ticked. */
export function updateShopCategories(shop: TbShop, schema: TbField[]): void {
  const field = fieldOf(schema, 'shopcat')
  if (!field) return
  shop.category_rule = field
  shop.category_list = field.options.filter((option) => isTicked(shop, option))
}
