/**
 * The older set of converters, which the cloud warehouse's editor reads its categories with. It picks the converter
 * by platform code, and leaves the specs' values to its caller.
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

/** The code decides what its converter takes; the callers are held to that. */
type AnyConverter = {
  createCategoryProperties(properties: unknown): PropertyItem[]
  createCategorySpecs(rules: unknown, goods: unknown): UploadSpec[]
}

/** Tmall has none. */
function converterOf(code: number, shop_type: number): AnyConverter | undefined {
  if (code === platformCode.taobao && shop_type !== shopType.taobao) return undefined
  return (converters as Record<number, AnyConverter | undefined>)[code]
}

/** A cascade never counts as filled here. */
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

  /** Each property takes exactly what is saved under its own name. New goods have nothing to fill in. */
  matchCategroyProperties(
    { attr = [] }: Partial<Pick<DescribedGoods, 'attr'>>,
    converted: PropertyItem[],
  ): PropertyList {
    // Of foreign matching, only the order counts here.
    const properties = matching.matchCategroyProperties({ attr: [], goods_sn: '', cate_path: '' }, converted)
    for (const one of converted)
      restoreValue(one, attr.find(({ attr_name }) => attr_name === one.property_name)?.value)
    for (const one of properties.list)
      if (!isChild(one)) property.changeCategroyPropertyValue(one, properties)
    calculateCategroyProperty(properties)
    return properties
  },

  /** A fault leaves the form working, with what was changed before it. */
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
