import type { PlatformConverter, Prevails } from '@/components/zrmrv/upload'
import type { Id } from '@/project/records/common'
import type { Brand, PropertyItem, UploadGoodsItem, UploadRules, UploadShop } from '@/project/records/upload'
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

/** Thrown inside `attempt` for a reply that lacks its data. Its message is the question to the user. */
export class EmptyReply extends Error {}

/** How a platform's categories are loaded, one shop at a time, and read. */
export interface CategorySource<Property = unknown, Rules = CategoryRules> {
  converter: PlatformConverter<Property, Rules>
  load(request: CategoryRequest): Promise<CategoryData<Property, Rules>>
  prevails?: Prevails
  /** What of a further shop's rules replaces the first one's. */
  laterRules?(rules: Rules): Partial<Rules>
  /** A shop's properties are loaded again when its brand is changed. */
  dependsOnBrand?: boolean
  /** The properties that the parent's present value opens, where they don't come with the category. */
  loadChildren?(request: { shop: UploadShop; cate_id: Id; parent: PropertyItem }): Promise<Property[]>
}

/** All in which one platform's upload page differs from another's, but for the rows that it draws itself. */
export interface UploadPlatform<Form extends UploadForm = UploadForm> {
  platform_name: string
  /** Its letters ("pdd"). */
  platform_code: string
  /** Sent as `pt_id`. */
  platform_type: number
  /** What a shop without a brand gets. Without it a shop needs a brand, and keeps it in every category (JD). */
  nullBrandValue?: Brand
  /** The hints under the main and the detail pictures. */
  pictureHints: { main: string; detail: string }
  /** What it calls the main pictures, if not "主图". */
  mainPicturesName?: string
  /** The page has a row for a video. */
  hasVideo?: boolean
  /** The hint under the shops names size charts beside the freight templates. */
  mentionsSizeCharts?: boolean
  /** An explanation behind the brand's label. */
  brandInfo?: string
  /** False: typing in the brand sheet asks the server nothing. */
  searchesBrands?: boolean
  /** `initShop` and the brand's check run for the ticked shops only, and for another when it is ticked. */
  preparesTickedShops?: boolean
  /** What the SKU editors call the sale price; with `discount` they show the supply price too. */
  skuPrices?: { skuPriceText: string; discount: boolean }
  /** A spec value has several pictures (JD). */
  specPictureLists?: boolean
  /** The product names all levels of its category, so goods that come without them have none. */
  sendsCategoryPath?: boolean
  /** Asked for with the category tree, where the platform has several. */
  treeVersion?: number
  category: CategorySource

  createRules(): Form['uploadRules']
  createService(): Form['serviceDatas']
  /** Adds the platform's own fields. */
  createShop(shop: UploadShop): ShopOf<Form>
  /** What else must be known of a shop before it counts as usable. */
  loadShopRule?(shop: ShopOf<Form>): Promise<void>
  /** For every usable shop, once a category. The upload waits for it; its failure is not told. */
  initShop?(shop: ShopOf<Form>, form: Form): void | Promise<void>
  /** The rules of the category have come, or `laterRules` have replaced some. */
  initService?(form: Form): void
  /** Another category was chosen, whose data may be long in coming. */
  leaveCategory?(form: Form): void
  /** The user has ticked this shop, with or without a category. */
  tickShop?(shop: ShopOf<Form>): void
}
