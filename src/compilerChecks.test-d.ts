/** Mistakes that the compiler must find. Never run: the type check fails when one of them passes. */
import { expectTypeOf } from 'vitest'
import { read, type Fields } from '@/common/shape'
import { usePagedList } from '@/composables/usePagedList'
import { appEvents, asLink, openPage, switchTab, usePageContext, type PageAnswers, type PageQueries, type Route } from '@/platform'
import { $api } from '@/project/api'
import { get } from '@/project/api/calls'
import type { Id, Money } from '@/project/records/common'
import type { ShippingAddress, WalletRecord } from '@/project/records/user'
import { navigateTo, router } from '@/project/router'

// Queries and answers are entered under routes that exist.
expectTypeOf<Exclude<keyof PageQueries | keyof PageAnswers, Route>>().toBeNever()

declare const fromServer: string
openPage(asLink(fromServer))
// @ts-expect-error a text that nobody vouches for
openPage(fromServer)
// @ts-expect-error a misspelt route
openPage('/pages/goods/detail/detail')
// @ts-expect-error no tab
switchTab('/pages/order/list/list')

// @ts-expect-error the query is missing
openPage('/pages/goods/details/details')
// @ts-expect-error the query is missing
navigateTo(router.ZRGoodsDetailPage)
// @ts-expect-error a misspelt key
navigateTo(router.ZRGoodsDetailPage, { id: 1, site_code: 'gz' })

navigateTo(
  router.ZRMineShippingAddressPage,
  { type: 1 },
  { selectShippingAddressItem: (address) => expectTypeOf(address).toEqualTypeOf<ShippingAddress>() },
)
// @ts-expect-error an answer that the page never gives
navigateTo(router.ZRMineShippingAddressPage, { type: 1 }, { reloadDatas() {} })

const page = usePageContext<'/pages/account/messageVerity/messageVerity'>()
expectTypeOf(page.query.mobile).toEqualTypeOf<string | undefined>()
// @ts-expect-error a key that no opener sends
void page.query.phone
// @ts-expect-error a wrong answer
page.emit('sendMessageOver', '1234')

// @ts-expect-error a misspelt event
appEvents.emit('updateOrderStatus')
// @ts-expect-error the payload is missing
appEvents.emit('updateOrderContentNotification')
// @ts-expect-error a wrong payload
appEvents.on('updateSites', (site: string) => site)

const loadRecords = () => $api.user.loadWalletRecords({ page: 1 })
expectTypeOf(usePagedList(null, loadRecords).rows).toEqualTypeOf<WalletRecord[]>()
expectTypeOf(usePagedList(null, loadRecords, { read: () => ({ rows: [1], total: 1 }) }).rows).toEqualTypeOf<
  number[]
>()
// @ts-expect-error rows that the call doesn't bring
usePagedList(null, loadRecords, { loaded: (_: { rows: ShippingAddress[] }) => {} })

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
/** The fields without which a shape does not compile. */
type Demanded<T> = { [Field in keyof T]-?: Omit<Fields<T>, Field> extends Fields<T> ? never : Field }[keyof T]
expectTypeOf<Demanded<Parcel>>().toEqualTypeOf<
  'courier' | 'count' | 'isOpen' | 'pictures' | 'site' | 'notes'
>()

declare const rest: Omit<Fields<Parcel>, 'site' | 'pictures' | 'notes'>
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: ['text'], notes: 'asIs' })
// @ts-expect-error the site's shape lacks the code
read<Parcel>(fromServer, { ...rest, site: {}, pictures: ['text'], notes: 'asIs' })
// @ts-expect-error the pictures are texts
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: [], notes: 'asIs' })
// @ts-expect-error the notes are texts: keyed('text')
read<Parcel>(fromServer, { ...rest, site: { code: 'text' }, pictures: ['text'], notes: {} })

const unread = await get<Parcel>('v1/parcel')
// @ts-expect-error a reply that no shape has read
void unread.data.courier
