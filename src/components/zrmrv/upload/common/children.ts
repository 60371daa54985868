/** Adds child properties that are loaded after the form was built. */
import type { Id } from '@/project/records/common'
import { isChild, type PropertyItem, type PropertyList } from '@/project/records/upload'
import { conditionOn, findProperty } from './property'

function showUnder(child: PropertyItem, parent: PropertyItem, values: Id[]): void {
  const condition = conditionOn(parent, child)
  if (condition) condition.parent_property_value.push(...values)
  else
    child.show_condition.push({ parent_property_id: parent.property_id, parent_property_value: [...values] })
}

/**
 * Adds properties that are shown when the parent has one of these values. Returns those that the form didn't have yet.
 * They stay hidden until `changeCategroyPropertyValue` is called for the parent.
 */
export function addChildren(
  properties: PropertyList,
  parent: PropertyItem,
  values: Id[],
  children: PropertyItem[],
): PropertyItem[] {
  const before = properties.children_list.length
  for (const child of children) {
    const known = findProperty(properties, child)
    if (known) {
      if (known !== parent && isChild(known)) showUnder(known, parent, values)
      continue
    }
    child.show = false
    showUnder(child, parent, values)
    properties.children_list.push(child)
    properties[child.property_required ? 'required_list' : 'other_list'].push(child)
    properties.list = [...properties.required_list, ...properties.other_list]
  }
  return properties.children_list.slice(before)
}
