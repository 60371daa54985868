/** From a platform's category and a goods item to the form. */
import type { PropertyItem, PropertyList, SourceGoods, UploadSpec } from '@/project/records/upload'
import { addProperties, matchCategroyProperties } from './common/matching'
import { findProperty } from './common/property'
import { matchSpacValue } from './common/spec'
import { changeKind } from './common/useCategoryTemplate'

/** Turns a platform's own records into the common ones, which it makes anew at each call. */
export interface PlatformConverter<Property, Rules> {
  createCategoryProperties(properties: Property[]): PropertyItem[]
  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[]
}

/** Whether a further shop's kind of a property replaces the one on the form. */
export type Prevails = (other: PropertyItem, known: PropertyItem) => boolean

/** A platform's converter with the goods' values filled in. */
export const uploadConverter = <Property, Rules>(platform: PlatformConverter<Property, Rules>) => ({
  createPropertyList: (properties: Property[], goods: SourceGoods): PropertyList =>
    matchCategroyProperties(goods, platform.createCategoryProperties(properties)),

  /** Adds the properties that the form lacks. What it has keeps its record, which an editor may have open. */
  mergeProperties(
    list: PropertyList,
    further: Property[],
    goods: SourceGoods,
    prevails: Prevails = () => false,
  ): void {
    const converted = platform.createCategoryProperties(further)
    for (const other of converted) {
      const known = findProperty(list, other)
      if (known && prevails(other, known)) changeKind(list, known, other)
    }
    addProperties(list, converted, goods)
  },

  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[] {
    const specs = platform.createCategorySpecs(rules, goods)
    matchSpacValue(specs, goods)
    return specs
  },
})
