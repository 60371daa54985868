/**
 * What the user has typed into a form, as a plain record. It is told apart from what the app has filled in by comparing
 * both. A form that is made anew from present data gets back what was typed, and nothing else.
 */
import { changeCategroyPropertyValue, setChosenValues } from '@/components/zrmrv/upload/common/property'
import { updateGoodsSkuImage } from '@/components/zrmrv/upload/common/sku'
import { isSameId } from '@/project/records/common'
import {
  propertyKind,
  type PropertyItem,
  type PropertyList,
  type PropertyValue,
  type UploadDatas,
  type UploadSpec,
} from '@/project/records/upload'

/** Values as JSON, by the names of their fields. The records of a list are stored by their key. */
export interface Values {
  [name: string]: Values | string | undefined
}

/** The values that differ. Null: the user has removed it. */
export interface Changes {
  [name: string]: Changes | string | null
}

const isPart = <Part extends object>(value: Part | string | null | undefined): value is Part =>
  typeof value === 'object' && value !== null

export function partOf(changes: Changes, name: string): Changes {
  const part = changes[name]
  return isPart(part) ? part : {}
}

export const valuesOf = (record: object, names = Object.keys(record)): Values =>
  Object.fromEntries(names.map((name) => [name, JSON.stringify(Reflect.get(record, name))]))

export const valuesByKey = <Item>(
  list: Item[],
  keyOf: (item: Item) => string,
  valuesOfItem: (item: Item) => Values,
): Values => Object.fromEntries(list.map((item) => [keyOf(item), valuesOfItem(item)]))

export function changesBetween(before: Values, now: Values): Changes {
  const changes: Changes = {}
  for (const name of new Set([...Object.keys(before), ...Object.keys(now)])) {
    const [was, is] = [before[name], now[name]]
    if (isPart(is)) {
      const inner = changesBetween(isPart(was) ? was : {}, is)
      if (Object.keys(inner).length > 0) changes[name] = inner
    } else if (was !== is) changes[name] = is ?? null
  }
  return changes
}

const parsed = (change: string | null): unknown => (change === null ? undefined : JSON.parse(change))

/** Sets the changed fields of a record. */
export function enterValues<Item extends object>(record: Item, changes: Changes): Item {
  for (const [name, change] of Object.entries(changes))
    if (!isPart(change)) Reflect.set(record, name, parsed(change))
  return record
}

/** Removes, changes and adds records as the user has done. A changed record that no longer exists isn't created again. */
function changeList<Item extends object>(list: Item[], key: keyof Item & string, changes: Changes): Item[] {
  const isListed = (name: string) => list.some((item) => item[key] === name)
  const added = Object.entries(changes)
    .filter(([name, change]) => isPart(change) && key in change && !isListed(name))
    .map(([name]) => ({ [key]: name }) as Item)
  return [...list, ...added]
    .filter((item) => changes[String(item[key])] !== null)
    .map((item) => enterValues(item, partOf(changes, String(item[key]))))
}

export const specValues = (specs: UploadSpec[]): Values =>
  valuesByKey(
    specs,
    ({ spec_name }) => spec_name,
    ({ list, ...spec }) => ({
      ...valuesOf(spec),
      list: valuesByKey(
        list,
        ({ value }) => value,
        // The upload sets the ids.
        ({ value_id: _, ...value }) => valuesOf(value),
      ),
    }),
  )

/** Changes specs, their values and the pictures as the user has done. The SKUs have to be updated afterwards. */
export function enterSpecs(form: Pick<UploadDatas, 'spec_list' | 'sku_list'>, changes: Changes): void {
  const changedValues = ({ spec_name }: UploadSpec) => partOf(partOf(changes, spec_name), 'list')
  form.spec_list = changeList(form.spec_list, 'spec_name', changes).map((spec) => ({
    ...spec,
    list: changeList(spec.list ?? [], 'value', changedValues(spec)).map((value) => ({
      ...value,
      value_id: value.value_id ?? 0,
    })),
  }))
  const [first] = form.spec_list
  for (const value of first?.list ?? [])
    if ('image' in partOf(changedValues(first), value.value)) updateGoodsSkuImage(form, value)
}

/** A property that has become one of another kind can't take the former value. */
const propertyKey = ({ property_id, property_type }: PropertyItem): string =>
  `${property_id} ${property_type}`

export const propertyValues = ({ list }: PropertyList): Values =>
  valuesByKey(list, propertyKey, (property) =>
    valuesOf(property, ['property_value', 'property_unit', 'input_values']),
  )

/** The record of a chosen value in the property's own list. A value that the user has invented is added to it. */
function ownValue({ property_values, select_custom }: PropertyItem, chosen: PropertyValue): PropertyValue {
  const offered = property_values.find(({ value_id }) => isSameId(value_id, chosen.value_id))
  if (offered) return Object.assign(offered, chosen)
  if (select_custom) property_values.push(chosen)
  return chosen
}

export function enterProperties(properties: PropertyList, changes: Changes): void {
  const changed = properties.list.filter((property) => propertyKey(property) in changes)
  for (const property of changed) {
    enterValues(property, partOf(changes, propertyKey(property)))
    const { property_type: kind, property_value: value } = property
    if (kind === propertyKind.single && value) property.property_value = ownValue(property, value)
    if (kind === propertyKind.multiple || kind === propertyKind.materials)
      setChosenValues(
        property,
        value.map((one) => ownValue(property, one)),
      )
  }
  for (const property of changed) changeCategroyPropertyValue(property, properties)
}
