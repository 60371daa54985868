import { hasValue, propertyKind, type PropertyItem } from '@/project/records/upload'

/** A property's value as its row shows it; empty without a value. */
export function valueText(property: PropertyItem): string {
  if (!hasValue(property)) return ''
  switch (property.property_type) {
    case propertyKind.unknown:
      return ''
    case propertyKind.single:
    case propertyKind.cascade: {
      const value = property.property_value
      return value?.parent_id ? `${value.parent_name} - ${value.name}` : (value?.name ?? '')
    }
    case propertyKind.multiple:
      return property.property_value.map((value) => value.name).join(' ')
    case propertyKind.materials:
      return `已设置${property.property_value.length}个`
    case propertyKind.number:
    case propertyKind.range:
      return property.property_value + property.property_unit
    default:
      return String(property.property_value)
  }
}

const PLACEHOLDERS: Record<number, string> = {
  [propertyKind.number]: '请填写',
  [propertyKind.range]: '请填写',
  [propertyKind.date]: '请选择',
  [propertyKind.materials]: '未设置',
}

export const placeholderOf = (property: PropertyItem): string =>
  PLACEHOLDERS[property.property_type] ?? '未选择'
