/** The user's templates for a category's properties. They contain names, since the ids differ from shop to shop. */
import {
  hasValue,
  isChild,
  propertyKind,
  type CategoryTemplate,
  type PropertyItem,
  type PropertyList,
  type PropertyValue,
  type StoredMaterial,
  type TemplateEntry,
} from '@/project/records/upload'
import { takeFrom } from '../../utils/utils'
import { readMaterial } from './attributes'
import { changeCategroyPropertyValue, GOODS_NUMBER, setChosenValues } from './property'

/**
 * Gives the template values of one property, where an empty list means that no entry is stored. A
 * multiple choice becomes one entry holding an array of names, while materials become one entry
 * for each material, which is why fill gathers them in a loop.
 */
function storedValues(property: PropertyItem): TemplateEntry['value'][] {
  if (!hasValue(property)) return []
  switch (property.property_type) {
    case propertyKind.text:
      // The goods number is kept out here and skipped again in fill, so a template neither stores
      // nor overwrites it.
      return property.property_name === GOODS_NUMBER ? [] : [property.property_value]
    case propertyKind.single:
      return property.property_value ? [property.property_value.name] : []
    case propertyKind.multiple:
      return [property.property_value.map(({ name }) => name)]
    case propertyKind.number:
    case propertyKind.date:
      return [property.property_value]
    case propertyKind.materials:
      // A material named 棉 with content 80 is stored as "棉[80%]", a text that toMaterial passes to
      // readMaterial when filling.
      return property.property_value.map(({ name, content }) => `${name}[${content ?? ''}%]`)
    default:
      return []
  }
}

export const createCategoryTemplate = ({ list }: PropertyList): TemplateEntry[] =>
  list.flatMap((property) =>
    storedValues(property).map((value) => ({ attr_name: property.property_name, value })),
  )

/**
 * The names are compared as text, so a stored number 100 finds the value named "100".
 */
const valueNamed = (property: PropertyItem, text: unknown): PropertyValue | undefined =>
  property.property_values.find(({ name }) => name === String(text))

const nameOf = (element: string | number | StoredMaterial) =>
  typeof element === 'object' ? element.material_prop_name?.value : element

/**
 * The whole text is tried as a name first, so a value whose own name contains brackets is still
 * found. Only a text without such a match is split into name and content. The content is written
 * into the property's own value record, not into a copy. An unknown name gives an empty list,
 * which flatMap drops.
 */
function toMaterial(property: PropertyItem, element: string | number | StoredMaterial): PropertyValue[] {
  const plain = valueNamed(property, nameOf(element))
  const written = plain || typeof element !== 'string' ? undefined : readMaterial(element)
  const material = written ? valueNamed(property, written.name) : plain
  if (!material) return []
  material.content =
    (typeof element === 'object' ? element.material_prop_content?.value : written?.content) ?? ''
  return [material]
}

function fill(property: PropertyItem, pool: TemplateEntry[]): void {
  // Taking an entry has to remove it from the pool, or the loop for materials would never end. Two
  // properties with the same name therefore get successive entries.
  const take = () => takeFrom(pool, ({ attr_name }) => attr_name === property.property_name)
  const value = take()?.value
  if (value === undefined) return

  switch (property.property_type) {
    case propertyKind.text:
    case propertyKind.number:
      if (property.property_name !== GOODS_NUMBER) property.property_value = String(value)
      break
    case propertyKind.date:
      property.property_value = Array.isArray(value) ? String(value) : value
      break
    case propertyKind.single:
      // A name that this category lacks leaves the present choice as it is.
      property.property_value = valueNamed(property, value) ?? property.property_value
      break
    case propertyKind.multiple: {
      // A single value and an array are treated alike here. Unknown names drop out, and because
      // valueNamed returns the property's own records, the Set below removes repeated choices by
      // identity.
      const found = [value].flat().flatMap((element) => valueNamed(property, nameOf(element)) ?? [])
      if (found.length > 0) setChosenValues(property, [...new Set(found)])
      break
    }
    case propertyKind.materials: {
      // Every material has its own entry in the template.
      const values = [value]
      // This empties the pool of entries with this name, so a later property of the same name
      // finds none.
      for (let entry = take(); entry; entry = take()) values.push(entry.value)
      const found = values.flat().flatMap((element) => toMaterial(property, element))
      if (found.length > 0) setChosenValues(property, [...new Set(found)])
    }
  }
}

/** Turns a property into the other one, of another kind. Keeps the chosen values that exist there too. */
export function changeKind(properties: PropertyList, property: PropertyItem, other: PropertyItem): void {
  // The list is new but holds the same property record, so filling it changes the record on the
  // form.
  const only = { ...properties, list: [property] }
  // The chosen names must be read before Object.assign overwrites the kind, the options and the
  // value with those of the other property.
  const data = createCategoryTemplate(only)
  Object.assign(property, other)
  useCategoryTemplate(only, { data })
}

export function useCategoryTemplate(
  properties: PropertyList,
  { data }: Pick<CategoryTemplate, 'data'>,
): void {
  // Entries are taken out of this copy, so the template's own array stays whole and can be applied
  // again.
  const pool = [...data]
  for (const property of properties.list) fill(property, pool)
  // This second pass waits until every property is filled, so it works on a list that already
  // holds all the template's values. Child properties are left out of it.
  for (const property of properties.list)
    if (!isChild(property)) changeCategroyPropertyValue(property, properties)
}
