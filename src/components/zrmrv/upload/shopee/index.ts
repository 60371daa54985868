import type { PlatformConverter } from '..'

/** Shopee has no upload page yet, and so its categories give a form nothing. */
export const shopeeConverter: PlatformConverter<unknown, unknown> = {
  createCategoryProperties: () => [],
  createCategorySpecs: () => [],
}
