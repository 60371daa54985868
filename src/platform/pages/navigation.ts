/** The functions that open pages, typed for the app: the compiler checks the route and the query that its page takes. */
import type { Link, ListenersOf, QueryOf, Route, TabRoute } from './routes'
import * as stack from './stack'
import type { OpenedPage, PageAnimation } from './types'

interface Options<To> {
  /** A record is escaped; a text ("a=1&b=2", from a link) is passed on unchanged. */
  query?: QueryOf<To> | Link
  /** By default the one that the page table names for the route. */
  animation?: PageAnimation
  events?: ListenersOf<To>
}

/** The arguments after the route. They can be left out unless the page needs a query. */
export type OpenArguments<To> =
  Record<never, never> extends QueryOf<To>
    ? [options?: Options<To>]
    : [options: Options<To> & { query: unknown }]

export type Open<Result = void> = <To extends Route | Link>(
  route: To,
  ...options: OpenArguments<NoInfer<To>>
) => Result

export const openPage = stack.openPage as Open<OpenedPage>
/** Closes every page that is not a tab page. */
export const switchTab: (route: TabRoute | Link) => void = stack.switchTab
