/*
 * Joins the property and spec conversions into one converter object.
 */
import { createCategoryProperties } from './property'
import { createCategorySpecs } from './spec'

export const xhsConverter = { createCategoryProperties, createCategorySpecs }
