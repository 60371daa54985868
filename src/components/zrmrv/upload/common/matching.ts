/** A category's properties, put in the order of the form and filled from the goods. */
import {
  hasValue,
  isChild,
  propertyKind,
  type DescribedGoods,
  type GoodsAttribute,
  type PropertyItem,
  type PropertyList,
  type PropertyValue,
} from '@/project/records/upload'
import { takeFrom } from '../../utils/utils'
import {
  matchInputProperty,
  matchMaterialQualityProperty,
  matchMultipleSelectProperty,
  matchNamedValues,
  matchSingleSelectProperty,
  matchSingleSelectPropertyValue,
} from './attributes'
import { emptyPropertyList } from './common'
import {
  calculateCategroyProperty,
  childrenOf,
  conditionOn,
  createValue,
  GOODS_NUMBER,
  parentsOf,
  showByParents,
  tick,
} from './property'

const BRAND = '品牌'

function goodsNumberValue(
  { property_values: values }: PropertyItem,
  goods_sn: string,
): PropertyValue | undefined {
  const listed = values.find(({ name }) => name === goods_sn)
  if (listed || !goods_sn) return listed
  const added = createValue(goods_sn, 0)
  values.unshift(added)
  return added
}

/** The first pass: choices take only an attribute of exactly their name. */
function fillByName(property: PropertyItem, pool: GoodsAttribute[], goods: DescribedGoods): void {
  const { property_name: name, select_max_num: most } = property
  const takeNamesake = () => takeFrom(pool, ({ attr_name }) => attr_name === name)

  switch (property.property_type) {
    case propertyKind.text:
      property.property_value =
        name === GOODS_NUMBER ? goods.goods_sn : matchInputProperty(property, pool, goods)
      break
    case propertyKind.single:
      property.property_value =
        name === GOODS_NUMBER
          ? goodsNumberValue(property, goods.goods_sn)
          : matchSingleSelectPropertyValue(property.property_values, takeNamesake())
      break
    case propertyKind.multiple:
      tick(property, matchNamedValues(property, takeNamesake()))
      if (most) property.property_tips = `限最多选${most}个`
      break
    case propertyKind.materials:
      if (most)
        property.property_tips = `限最多选${most}个, 且需填写每项【材质】的含量，填写完成后材质成分占比总和必须为100%`
      break
    case propertyKind.date:
    case propertyKind.cascade:
      property.property_tips = ''
  }
}

/** The second pass: what is still empty takes from the attributes that are left. */
function fillFromRest(property: PropertyItem, pool: GoodsAttribute[], goods: DescribedGoods): void {
  switch (property.property_type) {
    case propertyKind.text:
      property.property_value = matchInputProperty(property, pool, goods)
      break
    case propertyKind.single:
      property.property_value = matchSingleSelectProperty(property, pool)
      break
    case propertyKind.multiple:
      tick(property, matchMultipleSelectProperty(property, pool))
      break
    case propertyKind.materials:
      tick(property, matchMaterialQualityProperty(property, pool))
  }
}

/** Appends a parent's children, which are required when it is. One with several parents stays in the pool. */
export function getChildrenProperty(list: PropertyItem[], parent: PropertyItem, pool: PropertyItem[]): void {
  for (const child of pool.filter((one) => conditionOn(parent, one)).reverse()) {
    child.property_required = parent.property_required
    if (child.show_condition.length > 1) continue
    pool.splice(pool.indexOf(child), 1)
    list.push(child)
    if (child.has_children) return getChildrenProperty(list, child, pool)
  }
}

function placeChildren(properties: PropertyList): void {
  const { children_list: children } = properties
  const pool = [...children.filter((one) => one.has_children), ...children.filter((one) => !one.has_children)]

  function withChildren(parents: PropertyItem[]): PropertyItem[] {
    const list: PropertyItem[] = []
    for (const parent of parents) {
      list.push(parent)
      if (parent.has_children) getChildrenProperty(list, parent, pool)
    }
    return list
  }

  const required = withChildren(properties.required_list)
  const others = withChildren(properties.other_list)
  properties.required_list = [...required, ...pool.filter((one) => one.property_required)]
  properties.other_list = [...others, ...pool.filter((one) => !one.property_required)]
  properties.list = [...properties.required_list, ...properties.other_list]
}

function hideChildrenOfHidden(properties: PropertyList): void {
  const orphans = properties.children_list.filter(
    (child) => child.show && parentsOf(child, properties).some((parent) => !parent.show),
  )
  for (const child of orphans) child.show = false
  if (orphans.length > 0) hideChildrenOfHidden(properties)
}

/** The records themselves are filled and placed in the answer. */
export function matchCategroyProperties(goods: DescribedGoods, converted: PropertyItem[]): PropertyList {
  const pool = [...goods.attr]
  const properties = emptyPropertyList()

  for (const property of converted) {
    property.show = !isChild(property)
    if (property.property_name === BRAND) properties.brand_property = property
    else if (isChild(property)) properties.children_list.push(property)
    else {
      properties[property.property_required ? 'required_list' : 'other_list'].push(property)
      if (property.property_type === propertyKind.materials) properties.material_quality_property = property
      fillByName(property, pool, goods)
    }
  }
  placeChildren(properties)

  for (const property of properties.list) {
    if (!hasValue(property)) fillFromRest(property, pool, goods)
    for (const child of childrenOf(property, properties)) showByParents(child, [property])
  }
  hideChildrenOfHidden(properties)
  calculateCategroyProperty(properties)
  return properties
}
