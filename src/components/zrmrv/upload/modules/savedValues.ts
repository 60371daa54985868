/**
 * Reads and writes the saved property values of the user's own goods. They are texts: several values are joined by ",",
 * and materials have percentages ("棉[95%],氨纶[5%]"). Only exact matches count, unlike for goods of the market.
 */
import type { Id } from '@/project/records/common'
import {
  propertyKind,
  type GoodsAttribute,
  type PropertyItem,
  type PropertyValue,
} from '@/project/records/upload'
import { readMaterial } from '../common/attributes'
import { createValue, setChosenValues } from '../common/property'

type Saved = GoodsAttribute['value'] | undefined

const textOf = (saved: Saved): string => [saved ?? []].flat().join(',')
const entriesOf = (saved: Saved): string[] => textOf(saved).split(',').filter(Boolean)

const materialOf = (entry: string) => readMaterial(entry) ?? { name: entry, content: '' }
const materialText = ({ name, content = '' }: Pick<PropertyValue, 'name' | 'content'>): string =>
  content === '' ? name : `${name}[${content}%]`

/** Finds the value with this name. One that the category no longer offers is added, since the goods still have it. */
function valueNamed({ property_values: values }: PropertyItem, name: string, id: Id): PropertyValue {
  const offered = values.find((value) => value.name === name)
  if (offered) return offered
  const added = createValue(name, id)
  values.push(added)
  return added
}

/** Sets a property's value from the saved text. */
export function restoreValue(property: PropertyItem, saved: Saved): void {
  switch (property.property_type) {
    case propertyKind.text:
      property.property_value = textOf(saved)
      break
    case propertyKind.single:
      property.property_value = textOf(saved) ? valueNamed(property, textOf(saved), 0) : undefined
      break
    // The name serves as the id too: the list needs different ids, and only names are saved.
    case propertyKind.multiple:
      setChosenValues(
        property,
        entriesOf(saved).map((name) => valueNamed(property, name, name)),
      )
      break
    case propertyKind.materials:
      setChosenValues(
        property,
        entriesOf(saved)
          .map(materialOf)
          .map(({ name, content }) => Object.assign(valueNamed(property, name, name), { content })),
      )
  }
}

/** The text to save; undefined for kinds of properties that can't be edited. */
export function writeValue(property: PropertyItem): string | undefined {
  switch (property.property_type) {
    case propertyKind.text:
      return property.property_value
    case propertyKind.single:
      return property.property_value?.name ?? ''
    case propertyKind.multiple:
      return property.property_value.map(({ name }) => name).join(',')
    case propertyKind.materials:
      return property.property_value.map(materialText).join(',')
    default:
      return undefined
  }
}

/** Whether the property still has the saved value. Different notations of the same value count as equal. */
export function isAsSaved(property: PropertyItem, saved: Saved): boolean {
  const written = writeValue(property)
  if (property.property_type === propertyKind.multiple) return written === entriesOf(saved).join(',')
  if (property.property_type === propertyKind.materials)
    return written === entriesOf(saved).map(materialOf).map(materialText).join(',')
  return written === undefined || written === textOf(saved)
}
