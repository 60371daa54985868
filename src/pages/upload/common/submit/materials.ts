/** Two ways to check that the percentages of the materials add up to 100. Each platform uses one of them. */
import { add, compare, isNumber, toAmount } from '@/common/money'
import { hasValue, propertyKind, type PropertyItem, type PropertyValue } from '@/project/records/upload'
import type { UploadForm } from '../form'
import { shownProperties, type Report } from './checks'

const materialsOf = (property: PropertyItem | undefined): PropertyValue[] =>
  property?.show && property.property_type === propertyKind.materials ? property.property_value : []

/** Below, above or equal to 0, as the sum is below, above or equal to 100. */
const compareSumWith100 = (materials: PropertyValue[]): number =>
  compare(add(...materials.map(({ content }) => content)), 100)

/** Checks the category's material property, also if it is optional. Some materials have no percentage. */
export function checkMaterialShares({ error }: Report, { uploadDatas }: UploadForm): void {
  const property = uploadDatas.material_quality_property
  const materials = materialsOf(property).filter(({ disableContent }) => !disableContent)
  if (!property || materials.length === 0) return
  const about = `属性 [${property.property_name}] 中`
  for (const { name, content } of materials)
    if (!content || !isNumber(content)) error(`${about}材质“${name}”！`)
  const difference = compareSumWith100(materials)
  if (difference !== 0)
    error(`${about}所有成分含量总和${difference > 0 ? '已超过' : '不足'}100%，请重新输入！`)
}

/**
 * Checks the first required material property, once all required properties are filled. Every material needs a
 * percentage.
 */
export function checkRequiredMaterials({ error }: Report, { uploadDatas }: UploadForm): void {
  const required = shownProperties(uploadDatas).filter(({ property_required }) => property_required)
  const property = required.find(({ property_type }) => property_type === propertyKind.materials)
  if (!property || !required.every(hasValue)) return
  const materials = materialsOf(property)
  const about = `必填属性 [${property.property_name}] 所选属性中成分`
  if (materials.some(({ content }) => toAmount(content) === 0)) error(`${about}占比必须大于0！`)
  else if (compareSumWith100(materials) !== 0) error(`${about}总数必须等于100%！`)
}
