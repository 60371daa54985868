import type { PlatformConverter } from '@/components/zrmrv/upload'
import type { Id } from '@/project/records/common'
import type { Brand, UploadGoodsItem, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from './form'

export type ShopOf<Form extends UploadForm> = Form['shopList'][number]

/** What a category's rules replace of the platform's. */
export type CategoryRules = Partial<UploadRules>

export interface CategoryData<Property = unknown, Rules = CategoryRules> {
  propertys: Property[]
  rules: Rules
}

export interface CategoryRequest {
  shop: UploadShop
  cate_id: Id
  path: string
  goods: UploadGoodsItem
  /** Sends a call. When it fails the user is asked the question, and it is sent again or the page is left. */
  attempt<Reply>(question: string, send: () => Promise<Reply>): Promise<Reply>
}

/** Asking again would not help: the category is closed to one shop, or of no use to any. */
export class CategoryRefusal extends Error {
  readonly to: 'shop' | 'all'

  constructor(to: 'shop' | 'all', message: string) {
    super(message)
    this.to = to
  }
}

/** How a platform's categories are loaded, one shop at a time, and read. */
export interface CategorySource<Property = unknown, Rules = CategoryRules> {
  converter: PlatformConverter<Property, Rules>
  load(request: CategoryRequest): Promise<CategoryData<Property, Rules>>
  /** What tells that two shops mean the same property. */
  keyOf(property: Property): Id
  /** A further shop has this property too. True: it differs, and the form is built anew; `merged` may be changed. */
  reconcile(merged: Property, other: Property): boolean
}

/** All in which one platform's upload page differs from another's, but for the rows that it draws itself. */
export interface UploadPlatform<Form extends UploadForm = UploadForm> {
  platform_name: string
  /** Its letters ("pdd"). */
  platform_code: string
  /** Sent as `pt_id`. */
  platform_type: number
  platform_shop_type: number
  /** What a shop without a brand gets. */
  nullBrandValue: Brand
  /** The hints under the main and the detail pictures. */
  pictureHints: { main: string; detail: string }
  /** What the SKU editors call the sale price; with `discount` they show the supply price too. */
  skuPrices?: { skuPriceText: string; discount: boolean }
  /** A spec value has several pictures (JD). */
  specPictureLists?: boolean
  /** The shops' brands outlast a change of category (JD). */
  keepsBrands?: boolean
  category: CategorySource

  createRules(): Form['uploadRules']
  createService(): Form['serviceDatas']
  /** Adds the platform's own fields. */
  createShop(shop: UploadShop): ShopOf<Form>
  /** Each time the form is built from a category: for every usable shop, and for the services. */
  initShop?(shop: ShopOf<Form>, form: Form): void
  initService?(form: Form): void
}
