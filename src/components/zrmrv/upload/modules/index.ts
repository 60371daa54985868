/**
 * The older converters, chosen by platform code. The app uses them only for the goods editor of the cloud warehouse,
 * with the categories of our own market, so a new platform needs none. They don't fill in the values of the specs.
 */
import { platformCode, shopType } from '@/project/records/platforms'
import {
  isChild,
  isFilled,
  propertyKind,
  type CategoryTemplate,
  type DescribedGoods,
  type PropertyItem,
  type PropertyList,
  type UploadSpec,
} from '@/project/records/upload'
import type { PlatformConverter } from '..'
import * as matching from '../common/matching'
import * as property from '../common/property'
import * as template from '../common/useCategoryTemplate'
import { converters } from './platforms'
import { restoreValue } from './savedValues'

type Converters = typeof converters
type Inputs<Code, Operation extends keyof PlatformConverter<never, never>> = Code extends keyof Converters
  ? Parameters<Converters[Code][Operation]>
  : [unknown, unknown]

/** Each converter takes its own platform's records. The types of `uploadModules` make callers pass the right ones. */
type AnyConverter = {
  createCategoryProperties(properties: unknown): PropertyItem[]
  createCategorySpecs(rules: unknown, goods: unknown): UploadSpec[]
}

/** There is no converter for Tmall. */
function converterOf(code: number, shop_type: number): AnyConverter | undefined {
  if (code === platformCode.taobao && shop_type !== shopType.taobao) return undefined
  return (converters as Record<number, AnyConverter | undefined>)[code]
}

/** Unlike in the newer converters, a cascade never counts as filled. */
const calculateCategroyProperty = (properties: PropertyList): void =>
  property.calculateCategroyProperty(
    properties,
    (one) => one.property_type !== propertyKind.cascade && isFilled(one),
  )

export const uploadModules = {
  createCategoryProperties: <Code extends number>(
    code: Code,
    shop_type: number,
    properties: Inputs<Code, 'createCategoryProperties'>[0],
  ): PropertyItem[] => converterOf(code, shop_type)?.createCategoryProperties(properties) ?? [],

  createCategorySpecs: <Code extends number>(
    code: Code,
    shop_type: number,
    goods: Inputs<Code, 'createCategorySpecs'> extends [unknown, infer Goods] ? Goods : unknown,
    category: { rules: Inputs<Code, 'createCategorySpecs'>[0] },
  ): UploadSpec[] => converterOf(code, shop_type)?.createCategorySpecs(category.rules, goods) ?? [],

  /** Each property gets exactly the value that was saved under its name. For new goods all stay empty. */
  matchCategroyProperties(
    { attr = [] }: Partial<Pick<DescribedGoods, 'attr'>>,
    converted: PropertyItem[],
  ): PropertyList {
    // Called without attributes: only for the order of the properties.
    const properties = matching.matchCategroyProperties({ attr: [], goods_sn: '', cate_path: '' }, converted)
    for (const one of converted)
      restoreValue(one, attr.find(({ attr_name }) => attr_name === one.property_name)?.value)
    for (const one of properties.list)
      if (!isChild(one)) property.changeCategroyPropertyValue(one, properties)
    calculateCategroyProperty(properties)
    return properties
  },

  /** An error is logged, and the form stays usable. */
  changeCategroyPropertyValue(changed: PropertyItem, properties: PropertyList): void {
    try {
      property.changeCategroyPropertyValue(changed, properties)
      calculateCategroyProperty(properties)
    } catch (error) {
      console.error('The dependent properties could not follow', error)
    }
  },

  followGoodsNumber(properties: PropertyList, before: string, goods_sn: string): boolean {
    const follows = matching.followGoodsNumber(properties, before, goods_sn)
    calculateCategroyProperty(properties)
    return follows
  },

  useCategoryTemplate(properties: PropertyList, stored: Pick<CategoryTemplate, 'data'>): void {
    template.useCategoryTemplate(properties, stored)
    calculateCategroyProperty(properties)
  },

  createCategoryTemplate: template.createCategoryTemplate,
  getChildrenProperty: matching.getChildrenProperty,
  calculateCategroyProperty,
}
