import type { PlatformConverter, ReplacesKind } from '@/components/zrmrv/upload'
import type { Id } from '@/project/records/common'
import type { Brand, PropertyItem, UploadGoodsItem, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from './form'
import type { PictureHints } from './pictureHints'

export type ShopOf<Form extends UploadForm> = Form['shopList'][number]

/** The limits that a category has instead of the platform's usual ones. */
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
  /** Sends a request. If it fails, asks the user this question and sends it once more, or throws. */
  attempt<Reply>(question: string, send: () => Promise<Reply>): Promise<Reply>
}

/** Thrown if a retry wouldn't help: this shop, or every shop, can't list goods in the category. */
export class CategoryRefusal extends Error {
  readonly to: 'shop' | 'all'

  constructor(to: 'shop' | 'all', message: string) {
    super(message)
    this.to = to
  }
}

/** Thrown inside `attempt` for a reply without data. Its message is the question that the user is asked. */
export class EmptyReply extends Error {}

/** How a category is loaded, for one shop at a time, and how it is converted. */
export interface CategorySource<Property = unknown, Rules = CategoryRules> {
  converter: PlatformConverter<Property, Rules>
  load(request: CategoryRequest): Promise<CategoryData<Property, Rules>>
  replacesKind?: ReplacesKind
  /** The rules that depend on all ticked shops, from those of each. The others are those of the first shop. */
  sharedRules?(rules: Rules[]): Partial<Rules>
  /** The properties depend on the shop's brand: they are loaded again when it changes. */
  dependsOnBrand?: boolean
  /** Loads the properties that appear for the parent's present value, if they don't come with the category. */
  loadChildren?(request: { shop: UploadShop; cate_id: Id; parent: PropertyItem }): Promise<Property[]>
}

/** What differs from platform to platform on the upload page, except for the rows that each page adds in its slots. */
export interface UploadPlatform<Form extends UploadForm = UploadForm> {
  platform_name: string
  /** The platform in letters, such as "pdd": sent when recommended titles are loaded. */
  platform_code: string
  /** The `platformCode`, sent as `pt_id`. */
  platform_type: number
  /** Stands for "no brand". Without it every shop needs a brand, and keeps it when the category changes (JD). */
  nullBrandValue?: Brand
  pictureHints: PictureHints
  /** The label of the main pictures, if not "主图". */
  mainPicturesName?: string
  /** The page has a row for a video. */
  hasVideo?: boolean
  /** The hint below the shops mentions size charts too. */
  mentionsSizeCharts?: boolean
  /** Text of the info button beside the brand's label. */
  brandInfo?: string
  /** False if typing in the brand sheet doesn't search on the server. */
  searchesBrands?: boolean
  /** A shop gets its defaults (`initShop` and the check of its brand) only once it is ticked. */
  preparesOnlyTickedShops?: boolean
  /** What the SKU editors call the sale price. With `discount` they also have a group price. */
  skuPrices?: { skuPriceText: string; discount: boolean }
  /** Each spec value has a list of pictures (JD). */
  specPictureLists?: boolean
  /**
   * The product contains all levels of its category. If the goods come without them, the user has to choose a category.
   */
  sendsCategoryPath?: boolean
  /** Which category tree to load, if the platform has several. */
  treeVersion?: number
  category: CategorySource

  createRules(): Form['uploadRules']
  createService(): Form['serviceDatas']
  /** Adds the platform's own fields. */
  createShop(shop: UploadShop): ShopOf<Form>
  /** Loads what else is needed of a shop. If it fails, the shop can't be used. */
  loadShopRule?(shop: ShopOf<Form>): Promise<void>
  /** Gives a shop its defaults, once for each category. The upload waits for it. Failures are not shown. */
  initShop?(shop: ShopOf<Form>, form: Form): void | Promise<void>
  /** Sets the services that depend on the category, each time that one has built the form. */
  initService?(form: Form): void
  /** Called when another category was chosen, before its data is loaded. */
  onCategoryChange?(form: Form): void
  /** Called when the user has ticked a shop, also while there is no category. */
  onShopTicked?(shop: ShopOf<Form>): void
}
