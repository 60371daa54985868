/** Properties whose values decide which other properties are shown, and the count of the required ones. */
import { isSameId, type Id } from '@/project/records/common'
import {
  isChild,
  isFilled,
  propertyKind,
  type PropertyFields,
  type PropertyItem,
  type PropertyKind,
  type PropertyList,
  type PropertyValue,
  type ShowCondition,
} from '@/project/records/upload'

/** Name of the property that contains the goods number. */
export const GOODS_NUMBER = '货号'

/** Creates an empty property. */
export function createProperty(
  kind: PropertyKind,
  fields: Pick<PropertyFields, 'property_id' | 'property_name'> & Partial<PropertyFields>,
): PropertyItem {
  const all: PropertyFields = {
    property_required: false,
    property_values: [],
    property_unit: '',
    property_units: [],
    select_max_num: 0,
    select_custom: false,
    input_max_num: 0,
    input_type: '',
    has_children: false,
    show_condition: [],
    condition_values: [],
    show: true,
    ...fields,
  }
  switch (kind) {
    case propertyKind.single:
    case propertyKind.cascade:
      return { ...all, property_type: kind, property_value: undefined }
    case propertyKind.multiple:
    case propertyKind.materials:
      return { ...all, property_type: kind, property_value: [] }
    default:
      return { ...all, property_type: kind, property_value: '' }
  }
}

/** Creates a value that can be chosen whatever the parent properties are set to. */
export const createValue = (name: string, id: Id): PropertyValue => ({
  name,
  value_id: id,
  value: id,
  parent_value: [],
})

export function calculateCategroyProperty(properties: PropertyList, isComplete = isFilled): void {
  const shown = properties.required_list.filter((property) => property.show)
  properties.require_total = shown.length
  properties.require_count = shown.filter(isComplete).length
}

export const findProperty = (
  { list }: PropertyList,
  { property_id }: Pick<PropertyItem, 'property_id'>,
): PropertyItem | undefined => list.find((one) => isSameId(one.property_id, property_id))

export const conditionOn = (parent: PropertyItem, child: PropertyItem): ShowCondition | undefined =>
  child.show_condition.find((condition) => isSameId(condition.parent_property_id, parent.property_id))

/** Sets `has_children`, and puts the children first, in reverse order, as `getChildrenProperty` expects them. */
export function childrenFirst(properties: PropertyItem[]): PropertyItem[] {
  const children = properties.filter(isChild)
  for (const property of properties)
    property.has_children = children.some((child) => conditionOn(property, child))
  return [...children.reverse(), ...properties.filter((property) => !isChild(property))]
}

export const childrenOf = (parent: PropertyItem, properties: PropertyList): PropertyItem[] =>
  parent.has_children ? properties.children_list.filter((child) => conditionOn(parent, child)) : []

/**
 * The parents without the brand, since each shop has its own. So conditions on the brand are ignored, and a child
 * without another condition is never shown.
 */
export const parentsOf = (child: PropertyItem, properties: PropertyList): PropertyItem[] =>
  properties.list.filter((parent) => conditionOn(parent, child))

export function chosenIds({ property_value: value }: PropertyItem): Id[] {
  if (Array.isArray(value)) return value.map((one) => one.value_id)
  return typeof value === 'object' ? [value.value_id] : []
}

const overlap = (ids: Id[], others: Id[]): boolean =>
  ids.some((id) => others.some((other) => isSameId(id, other)))

/** Shows a child if the parents meet all its conditions, and limits its values to those that they allow. */
export function showByParents(child: PropertyItem, parents: PropertyItem[]): void {
  child.show =
    parents.length > 0 &&
    parents.every(
      (parent) =>
        parent.show && overlap(conditionOn(parent, child)?.parent_property_value ?? [], chosenIds(parent)),
    )
  if (!child.show) return
  const chosen = parents.flatMap(chosenIds)
  child.condition_values = child.property_values.filter(
    ({ parent_value }) => !parent_value?.length || overlap(parent_value, chosen),
  )
}

/** Sets the chosen values of a property with several. */
export function setChosenValues(
  property: PropertyItem & { property_value: PropertyValue[] },
  values: PropertyValue[],
): void {
  for (const value of property.property_value) value.isSelect = false
  for (const value of values) value.isSelect = true
  property.property_value = values
}

function dropForbiddenValues(child: PropertyItem): void {
  const allowed = child.condition_values
  const isAllowed = (value: PropertyValue) => allowed.some((one) => isSameId(one.value_id, value.value_id))

  if (child.property_type === propertyKind.multiple)
    setChosenValues(child, child.property_value.filter(isAllowed))
  if (child.property_type !== propertyKind.single) return
  if (child.property_value && !isAllowed(child.property_value)) child.property_value = undefined
  if (allowed.length === 1) child.property_value ??= allowed[0]
}

/** `ancestors` prevents endless loops, since the conditions of a platform can be circular. */
function updateChildren(parent: PropertyItem, properties: PropertyList, ancestors: PropertyItem[]): void {
  for (const child of childrenOf(parent, properties)) {
    if (ancestors.includes(child)) continue
    showByParents(child, parentsOf(child, properties))
    if (child.show) dropForbiddenValues(child)
    updateChildren(child, properties, [...ancestors, child])
  }
}

/** Call it after a property's value has changed: updates the properties that depend on it, and the count. */
export function changeCategroyPropertyValue(property: PropertyItem, properties: PropertyList): void {
  updateChildren(property, properties, [property])
  calculateCategroyProperty(properties)
}
