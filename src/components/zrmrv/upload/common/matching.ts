/** Puts a category's properties in the order of the form, and fills them from the goods. */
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
  setChosenValues,
  showByParents,
} from './property'

const BRAND = '品牌'

/** The id of a goods number that is not among the platform's values. */
const OWN_NUMBER = 0

/**
 * A goods number that the platform doesn't offer is added as the first value, in place of the one that was added
 * before.
 */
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
 * Sets the property 货号 after the goods number has changed from `before` to `goods_sn`. If the user has given the
 * property another value, nothing changes, and false is returned.
 */
export function followGoodsNumber(properties: PropertyList, before: string, goods_sn: string): boolean {
  const property = properties.list.find(({ property_name }) => property_name === GOODS_NUMBER)
  if (!property || goodsNumberIn(property) !== before) return false
  setGoodsNumber(property, goods_sn)
  calculateCategroyProperty(properties)
  return true
}

/** First round of filling: choices use only the attribute with exactly their name. */
function fillByName(property: PropertyItem, pool: GoodsAttribute[], goods: DescribedGoods): void {
  const { property_name: name, select_max_num: most } = property
  if (name === GOODS_NUMBER) return setGoodsNumber(property, goods.goods_sn)
  const takeSameName = () => takeFrom(pool, ({ attr_name }) => attr_name === name)

  switch (property.property_type) {
    case propertyKind.text:
      property.property_value = matchInputProperty(property, pool, goods)
      break
    case propertyKind.single:
      property.property_value = matchSingleSelectPropertyValue(property.property_values, takeSameName())
      break
    case propertyKind.multiple:
      setChosenValues(property, matchNamedValues(property, takeSameName()))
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

/** Second round: properties that are still empty use similar attributes among the remaining ones. */
function fillFromRest(property: PropertyItem, pool: GoodsAttribute[], goods: DescribedGoods): void {
  switch (property.property_type) {
    case propertyKind.text:
      property.property_value = matchInputProperty(property, pool, goods)
      break
    case propertyKind.single:
      property.property_value = matchSingleSelectProperty(property, pool)
      break
    case propertyKind.multiple:
      setChosenValues(property, matchMultipleSelectProperty(property, pool))
      break
    case propertyKind.materials:
      setChosenValues(property, matchMaterialQualityProperty(property, pool))
  }
}

/**
 * Moves a parent's children from the pool to the list, and ends after the first one with children of its own, which
 * follow it. They are required if the parent is. Those with several parents stay.
 */
export function getChildrenProperty(list: PropertyItem[], parent: PropertyItem, pool: PropertyItem[]): void {
  for (const child of pool.filter((one) => conditionOn(parent, one)).reverse()) {
    if (child.show_condition.length > 1) continue
    child.property_required ||= parent.property_required
    pool.splice(pool.indexOf(child), 1)
    list.push(child)
    if (child.has_children) return getChildrenProperty(list, child, pool)
  }
}

/** Puts the added children after their parents. Required ones always come among the required properties. */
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

  const afterParents = [...withChildren(properties.required_list), ...withChildren(properties.other_list)]
  for (const child of pool.filter((one) => one.show_condition.length > 1)) {
    const lastParent = afterParents.findLast((one) => conditionOn(one, child))
    child.property_required ||= lastParent?.property_required ?? false
  }
  const placed = [...afterParents, ...pool]
  properties.children_list.push(...added)
  properties.required_list = placed.filter((one) => one.property_required)
  properties.other_list = placed.filter((one) => !one.property_required)
  properties.list = [...properties.required_list, ...properties.other_list]
}

/** Fills the properties that are not `known`. Parents are filled before their children, whose values depend on them. */
function fillFollowingParents(
  properties: PropertyList,
  known: Set<PropertyItem>,
  fill: (property: PropertyItem) => void,
): void {
  const unvisited = new Set(properties.list)
  function visit(property: PropertyItem): void {
    if (!unvisited.delete(property)) return
    if (isChild(property)) {
      const parents = parentsOf(property, properties)
      parents.forEach(visit)
      showByParents(property, parents)
    }
    if (!known.has(property) && !hasValue(property)) fill(property)
  }
  properties.list.forEach(visit)
}

/** Adds the properties that the form lacks, filled from the goods. The others don't change. */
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

/**
 * Updates which properties are required: what one of the `deciding` lists requires. `all` are the lists that the form was
 * made of. Properties in none of them are children that were loaded later, and don't change.
 */
export function updateRequired(
  properties: PropertyList,
  deciding: PropertyList[],
  all: PropertyList[],
): void {
  const find = (lists: PropertyList[], property: PropertyItem) =>
    lists.flatMap((one) => findProperty(one, property) ?? [])
  for (const property of properties.list)
    if (find(all, property).length > 0)
      property.property_required = find(deciding, property).some((one) => one.property_required)
  if (properties.brand_property)
    properties.brand_property.property_required = deciding.some(
      (one) => one.brand_property?.property_required,
    )
  properties.required_list = properties.list.filter((one) => one.property_required)
  properties.other_list = properties.list.filter((one) => !one.property_required)
  properties.list = [...properties.required_list, ...properties.other_list]
  calculateCategroyProperty(properties)
}

/** Returns the properties for a new form. The given records are changed, not copied. */
export function matchCategroyProperties(goods: DescribedGoods, converted: PropertyItem[]): PropertyList {
  const properties = emptyPropertyList()
  addProperties(properties, converted, goods)
  return properties
}
