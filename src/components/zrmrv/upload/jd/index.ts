/*
 * Joins the property and spec conversion into one platform converter.
 */
import { createCategoryProperties } from './property'
import { createCategorySpecs } from './spec'

export const jdConverter = { createCategoryProperties, createCategorySpecs }
