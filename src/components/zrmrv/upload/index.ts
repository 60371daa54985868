/** From a platform's category and a goods item to the form. */
import type { PropertyItem, PropertyList, SourceGoods, UploadSpec } from '@/project/records/upload'
import { matchCategroyProperties } from './common/matching'
import { matchSpacValue } from './common/spec'

/** Turns a platform's own records into the common ones, which it makes anew at each call. */
export interface PlatformConverter<Property, Rules> {
  createCategoryProperties(properties: Property[]): PropertyItem[]
  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[]
}

/** A platform's converter with the goods' values filled in. */
export const uploadConverter = <Property, Rules>(platform: PlatformConverter<Property, Rules>) => ({
  createPropertyList: (properties: Property[], goods: SourceGoods): PropertyList =>
    matchCategroyProperties(goods, platform.createCategoryProperties(properties)),

  createCategorySpecs(rules: Rules, goods: SourceGoods): UploadSpec[] {
    const specs = platform.createCategorySpecs(rules, goods)
    matchSpacValue(specs, goods)
    return specs
  },
})
