/** The filled properties, for platforms whose property values are all texts or choices. */
import type { Id } from '@/project/records/common'
import { propertyKind, type PropertyItem, type UploadDatas, type UploadShop } from '@/project/records/upload'

export interface Choice {
  name: string
  value_id: Id
}

export interface SentProperty {
  id: Id
  name: string
  value: string | number | Choice | Choice[]
}

function valueOf(property: PropertyItem, beforeUnit: string): SentProperty['value'] | undefined {
  switch (property.property_type) {
    case propertyKind.text:
    case propertyKind.date:
    case propertyKind.single:
    case propertyKind.multiple:
      return property.property_value
    case propertyKind.number:
      return property.property_value + beforeUnit + property.property_unit
    default:
      return undefined
  }
}

export const sentProperties = (properties: PropertyItem[], { beforeUnit = '' } = {}): SentProperty[] =>
  properties.flatMap((property) => {
    const value = valueOf(property, beforeUnit)
    return value === undefined ? [] : { id: property.property_id, name: property.property_name, value }
  })

/** The shop's brand, if the category has a property for it. */
export const sentBrand = (
  { brand_property: property }: UploadDatas,
  { brand, brand_id }: UploadShop,
): SentProperty[] =>
  property && brand_id
    ? [{ id: property.property_id, name: property.property_name, value: { name: brand, value_id: brand_id } }]
    : []

/** A property's value with the names of its choices in place of the records. */
export function plainValue({ value }: SentProperty): string | number | string[] {
  if (Array.isArray(value)) return value.map(({ name }) => name)
  return typeof value === 'object' ? value.name : value
}

export const valuesByName = (properties: SentProperty[]) =>
  Object.fromEntries(properties.map((property) => [property.name, plainValue(property)]))
