/** The stack's ways to a page as the app sees them: only to a known route, with the query that it takes. */
import type { Link, ListenersOf, QueryOf, Route, TabRoute } from './routes'
import * as stack from './stack'
import type { OpenedPage, PageAnimation } from './types'

interface Options<To> {
  /** A record is escaped in here; a ready text ("a=1&b=2", from a link) is passed on as it stands. */
  query?: QueryOf<To> | Link
  /** Without it: what the page table says for the route. */
  animation?: PageAnimation
  events?: ListenersOf<To>
}

/** What follows the route: it can be left out unless the page needs a query. */
export type OpenArguments<To> =
  Record<never, never> extends QueryOf<To>
    ? [options?: Options<To>]
    : [options: Options<To> & { query: unknown }]

export type Open<Result = void> = <To extends Route | Link>(
  route: To,
  ...options: OpenArguments<NoInfer<To>>
) => Result

export const openPage = stack.openPage as Open
/** Opens a page for an opener that must know when it has gone, or take it away. */
export const openWatched = stack.openWatched as Open<OpenedPage>
/** Closes every page that is not a tab page. */
export const switchTab: (route: TabRoute | Link) => void = stack.switchTab
