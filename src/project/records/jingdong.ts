/** What JD sends about the attributes of a category, with JD's own field names. */
import { optional, type Fields } from '@/common/shape'
import type { Id } from './common'
import type { ProductSpecRule } from './uploadSpec'

/** `attribute_type`: the properties of a category, or the specs of its SKUs, which JD calls sale attributes. */
export const jdAttributeType = { property: 3, sale: 4 } as const
export type JdAttributeType = (typeof jdAttributeType)[keyof typeof jdAttributeType]

export interface JdFeature {
  key: string
  fvalue: string
}

export interface JdValue {
  id: Id
  name: string
  features: JdFeature[]
}

export interface JdAttribute {
  id: Id
  name: string
  isRequired?: boolean
  inputType?: number
  features: JdFeature[]
  attrValueList: JdValue[]
}

/** A record among the sale attributes that holds rules for them: `templateData` is a JSON list of `{ valueRules }`. */
interface JdTemplateRecord {
  id?: undefined
  templateData?: string
}

export type JdAttributeRecord = JdAttribute | JdTemplateRecord

const features: [Fields<JdFeature>] = [{ key: 'text', fvalue: 'text' }]

export const jdAttributeShape: Fields<JdAttribute> = {
  name: 'text',
  isRequired: 'flag',
  inputType: 'number',
  features,
  attrValueList: [{ name: 'text', features }],
}

export const isJdAttribute = (record: JdAttributeRecord): record is JdAttribute => Boolean(record.id)

export const featureOf = ({ features }: { features: JdFeature[] }, key: string): string | undefined =>
  features.find((feature) => feature.key === key)?.fvalue

export interface JdTemplateValue {
  id: Id
  name: string
  /** `class` is the code of a colour. */
  features: { class?: string }
}

export interface JdValueRule {
  features: { isLocked?: number | string }
  properties: {
    /** With the `type` "model", the rule is about the spec itself, whose property id comes first in `enum`. */
    id: { type: string; enum: Id[] }
    unit?: { enum: string[] }
    value?: {
      enum: {
        preprocessingSaleAttrValTemplateValueList: (JdTemplateValue & { children: JdTemplateValue[] })[]
      }[]
    }
  }
}

/** The rules of the sale attribute with the name `title`. */
export interface JdValueRules {
  title: string
  items: JdValueRule[]
}

const templateValue: Fields<JdTemplateValue> = { name: 'text', features: { class: 'text' } }

export const jdValueRulesShape: Fields<JdValueRules> = {
  title: 'text',
  items: [
    {
      features: {},
      properties: {
        id: { type: 'text', enum: [] },
        unit: optional({ enum: ['text'] }),
        value: optional({
          enum: [
            { preprocessingSaleAttrValTemplateValueList: [{ ...templateValue, children: [templateValue] }] },
          ],
        }),
      },
    },
  ],
}

export interface JdSaleAttribute extends JdAttribute {
  valueRules?: JdValueRule[]
}

export interface JdSpecRule extends ProductSpecRule {
  required_spec_details: JdSaleAttribute[]
}

/** A time within which the shop promises to ship. */
export interface JdPromise {
  templateId: Id
  templateName: string
}
