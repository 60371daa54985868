/** Turns a platform's category into the form's properties and specs, filled from the goods. */
import type { PropertyItem, PropertyList, SourceGoods, UploadSpec } from '@/project/records/upload'
import { addProperties, matchCategroyProperties } from './common/matching'
import { findProperty } from './common/property'
import { matchSpacValue } from './common/spec'
import { changeKind } from './common/useCategoryTemplate'

/** Turns a platform's own records into the common ones. Each call has to return new records. */
export interface PlatformConverter<Property, Rules> {
  createCategoryProperties(properties: Property[]): PropertyItem[]
  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[]
}

/** Whether a property on the form (`known`) gets the kind that the same property has in a further shop (`other`). */
export type ReplacesKind = (other: PropertyItem, known: PropertyItem) => boolean

/** A platform's converter that also fills in the values of the goods. */
export const uploadConverter = <Property, Rules>(platform: PlatformConverter<Property, Rules>) => ({
  createPropertyList: (properties: Property[], goods: SourceGoods): PropertyList =>
    matchCategroyProperties(goods, platform.createCategoryProperties(properties)),

  /** Adds the properties that the form lacks. The others keep their records, since an editor may be showing one. */
  mergeProperties(
    list: PropertyList,
    further: Property[],
    goods: SourceGoods,
    replacesKind: ReplacesKind = () => false,
  ): void {
    const converted = platform.createCategoryProperties(further)
    for (const other of converted) {
      const known = findProperty(list, other)
      if (known && replacesKind(other, known)) changeKind(list, known, other)
    }
    addProperties(list, converted, goods)
  },

  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[] {
    const specs = platform.createCategorySpecs(rules, goods)
    matchSpacValue(specs, goods)
    return specs
  },
})
