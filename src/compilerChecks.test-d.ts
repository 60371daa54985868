/** Mistakes that the compiler must find. The file is never executed: the type check fails if it accepts one of them. */
import { expectTypeOf } from 'vitest'
import { doneIf } from '@/common/errors'
import { read, type Fields } from '@/common/shape'
import type { Actions } from '@/composables/useAction'
import { usePagedList } from '@/composables/usePagedList'
import {
  appEvents,
  asLink,
  openPage,
  switchTab,
  usePageContext,
  type PageAnswers,
  type PageQueries,
  type Route,
} from '@/platform'
import { $api } from '@/project/api'
import { get } from '@/project/api/calls'
import { addressBook } from '@/project/pageLinks'
import type { Id, Money } from '@/project/records/common'
import type { CourierItem } from '@/project/records/courier'
import { serviceFee } from '@/project/records/courierRules'
import type { ShippingAddress, WalletRecord } from '@/project/records/user'
import { navigateTo, router } from '@/project/router'

// `PageQueries` and `PageAnswers` have no route that doesn't exist.
expectTypeOf<Exclude<keyof PageQueries | keyof PageAnswers, Route>>().toBeNever()

declare const fromServer: string
openPage(asLink(fromServer))
// @ts-expect-error a text that isn't marked by `asLink`
openPage(fromServer)
// @ts-expect-error a misspelt route
openPage('/pages/goods/detail/detail')
// @ts-expect-error not the route of a tab
switchTab('/pages/order/list/list')

// @ts-expect-error the query is missing
openPage('/pages/goods/details/details')
// @ts-expect-error the query is missing
navigateTo(router.ZRGoodsDetailPage)
// @ts-expect-error a misspelt key
navigateTo(router.ZRGoodsDetailPage, { id: 1, site_code: 'gz' })
// @ts-expect-error a site code, for one of the pages that take a `site_id`
navigateTo(router.ZRMineBrandPage, { site: 'gz' })
// @ts-expect-error a tab that the order list doesn't have
navigateTo(router.ZROrderListPage, { type: 5 })

navigateTo(
  router.ZRMineShippingAddressPage,
  { type: addressBook.pick },
  { selectShippingAddressItem: (address) => expectTypeOf(address).toEqualTypeOf<ShippingAddress>() },
)
// @ts-expect-error an event that the page never emits
navigateTo(router.ZRMineShippingAddressPage, { type: addressBook.pick }, { reloadDatas() {} })

const page = usePageContext<'/pages/account/messageVerity/messageVerity'>()
expectTypeOf(page.query.mobile).toEqualTypeOf<string | undefined>()
// @ts-expect-error a key that isn't in the page's query
void page.query.phone
// @ts-expect-error a wrong value
page.emit('sendMessageOver', '1234')

// @ts-expect-error a misspelt event
appEvents.emit('updateOrderStatus')
// @ts-expect-error the value is missing
appEvents.emit('updateOrderContentNotification')
// @ts-expect-error a wrong type of value
appEvents.on('updateSites', (site: string) => site)

const loadRecords = () => $api.user.loadWalletRecords({ page: 1 })
expectTypeOf(usePagedList(null, loadRecords).rows).toEqualTypeOf<WalletRecord[]>()
// @ts-expect-error rows of another type than the call returns
usePagedList(null, loadRecords, { onSuccess: (_: { rows: ShippingAddress[] }) => {} })

declare const actions: Actions
const findOutcome = async (name: string) => doneIf(name)
void actions.runAction({ content: () => '晓晓', send: async () => undefined, findOutcome })
// @ts-expect-error without `content`, a changed form could be taken for the one that was sent
void actions.runAction({ send: async () => undefined, findOutcome })
const whereToCheck = { text: '查看订单', open() {} }
// @ts-expect-error without `subject`, another thing could be taken for the one that was sent
void actions.runAction({ send: async () => undefined, whereToCheck })

interface Parcel {
  id: Id
  fee: Money
  courier: string
  count?: number
  isOpen: boolean
  pictures: string[]
  site: { code: string }
  notes: Record<string, string>
}
/** The fields that a shape must name. */
type RequiredFields<T> = {
  [Field in keyof T]-?: Omit<Fields<T>, Field> extends Fields<T> ? never : Field
}[keyof T]
expectTypeOf<RequiredFields<Parcel>>().toEqualTypeOf<
  'courier' | 'count' | 'isOpen' | 'pictures' | 'site' | 'notes'
>()

declare const rest: Omit<Fields<Parcel>, 'site' | 'pictures' | 'notes'>
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: ['text'], notes: 'asIs' })
// @ts-expect-error the site's shape lacks the code
read<Parcel>(fromServer, { ...rest, site: {}, pictures: ['text'], notes: 'asIs' })
// @ts-expect-error the pictures are texts
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: [], notes: 'asIs' })
// @ts-expect-error the notes have any keys: keyed('text')
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: ['text'], notes: {} })

declare const pricedInFen: CourierItem
// @ts-expect-error prices in fen where yuan are read
serviceFee(pricedInFen, 1)

const unread = await get<Parcel>('v1/parcel')
// @ts-expect-error a reply that was not read by a shape
void unread.data.courier
