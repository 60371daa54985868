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
  conditionOn,
  createValue,
  findProperty,
  GOODS_NUMBER,
  parentsOf,
  showByParents,
  tick,
} from './property'

const BRAND = '品牌'

/** The id of a goods number that the platform does not list. */
const OWN_NUMBER = 0

/** The seller's own number stands first among the values, and only the newest does. */
function goodsNumberValue(
  { property_values: values }: PropertyItem,
  goods_sn: string,
): PropertyValue | undefined {
  const listed = values.find(({ name }) => name === goods_sn)
  if (listed || !goods_sn) return listed
  if (values[0]?.value_id === OWN_NUMBER) values.shift()
  const added = createValue(goods_sn, OWN_NUMBER)
  values.unshift(added)
  return added
}

function setGoodsNumber(property: PropertyItem, goods_sn: string): void {
  if (property.property_type === propertyKind.text) property.property_value = goods_sn
  if (property.property_type === propertyKind.single)
    property.property_value = goodsNumberValue(property, goods_sn)
}

function goodsNumberIn(property: PropertyItem): string | undefined {
  if (property.property_type === propertyKind.text) return property.property_value
  return property.property_type === propertyKind.single ? (property.property_value?.name ?? '') : undefined
}

/**
 * The goods number was `before`. The property 货号 follows it unless the user has given the property another value.
 * Tells whether it does.
 */
export function followGoodsNumber(properties: PropertyList, before: string, goods_sn: string): boolean {
  const property = properties.list.find(({ property_name }) => property_name === GOODS_NUMBER)
  if (!property || goodsNumberIn(property) !== before) return false
  setGoodsNumber(property, goods_sn)
  calculateCategroyProperty(properties)
  return true
}

/** The first pass: choices take only an attribute of exactly their name. */
function fillByName(property: PropertyItem, pool: GoodsAttribute[], goods: DescribedGoods): void {
  const { property_name: name, select_max_num: most } = property
  if (name === GOODS_NUMBER) return setGoodsNumber(property, goods.goods_sn)
  const takeNamesake = () => takeFrom(pool, ({ attr_name }) => attr_name === name)

  switch (property.property_type) {
    case propertyKind.text:
      property.property_value = matchInputProperty(property, pool, goods)
      break
    case propertyKind.single:
      property.property_value = matchSingleSelectPropertyValue(property.property_values, takeNamesake())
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
    if (child.show_condition.length > 1) continue
    child.property_required ||= parent.property_required
    pool.splice(pool.indexOf(child), 1)
    list.push(child)
    if (child.has_children) return getChildrenProperty(list, child, pool)
  }
}

/** Puts the added children behind their parents, but a required one always among the required properties. */
function placeChildren(properties: PropertyList, added: PropertyItem[]): void {
  const pool = [...added.filter((one) => one.has_children), ...added.filter((one) => !one.has_children)]

  function withChildren(parents: PropertyItem[]): PropertyItem[] {
    const list: PropertyItem[] = []
    for (const parent of parents) {
      list.push(parent)
      parent.has_children ||= added.some((child) => conditionOn(parent, child))
      if (parent.has_children) getChildrenProperty(list, parent, pool)
    }
    return list
  }

  const behindParents = [...withChildren(properties.required_list), ...withChildren(properties.other_list)]
  for (const child of pool.filter((one) => one.show_condition.length > 1)) {
    const lastParent = behindParents.findLast((one) => conditionOn(one, child))
    child.property_required ||= lastParent?.property_required ?? false
  }
  const placed = [...behindParents, ...pool]
  properties.children_list.push(...added)
  properties.required_list = placed.filter((one) => one.property_required)
  properties.other_list = placed.filter((one) => !one.property_required)
  properties.list = [...properties.required_list, ...properties.other_list]
}

/** Fills the properties that are not `known`, each after its parents, since they decide on its values. */
function fillFollowingParents(
  properties: PropertyList,
  known: Set<PropertyItem>,
  fill: (property: PropertyItem) => void,
): void {
  const open = new Set(properties.list)
  function settle(property: PropertyItem): void {
    if (!open.delete(property)) return
    if (isChild(property)) {
      const parents = parentsOf(property, properties)
      parents.forEach(settle)
      showByParents(property, parents)
    }
    if (!known.has(property) && !hasValue(property)) fill(property)
  }
  properties.list.forEach(settle)
}

/** Adds the properties that the form lacks, filled from the goods. Those that it has stay as they are. */
export function addProperties(
  properties: PropertyList,
  converted: PropertyItem[],
  goods: DescribedGoods,
): void {
  const known = new Set(properties.list)
  const added = converted.filter((property) => !findProperty(properties, property))
  const pool = goods.attr.filter(({ attr_name }) =>
    properties.list.every(({ property_name }) => property_name !== attr_name),
  )

  for (const property of added) {
    property.show = !isChild(property)
    if (property.property_name === BRAND) properties.brand_property ??= property
    else if (!isChild(property)) {
      properties[property.property_required ? 'required_list' : 'other_list'].push(property)
      if (property.property_type === propertyKind.materials) properties.material_quality_property = property
      fillByName(property, pool, goods)
    }
  }
  placeChildren(
    properties,
    added.filter((property) => isChild(property) && property.property_name !== BRAND),
  )
  fillFollowingParents(properties, known, (property) => fillFromRest(property, pool, goods))
  calculateCategroyProperty(properties)
}

/** The records themselves are filled and placed in the answer. */
export function matchCategroyProperties(goods: DescribedGoods, converted: PropertyItem[]): PropertyList {
  const properties = emptyPropertyList()
  addProperties(properties, converted, goods)
  return properties
}
