import type { PlatformConverter } from '..'

/** Shopee has no upload page, so its categories have neither properties nor specs. */
export const shopeeConverter: PlatformConverter<unknown, unknown> = {
  createCategoryProperties: () => [],
  createCategorySpecs: () => [],
}
