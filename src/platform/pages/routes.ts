/**
 * What the compiler checks when a page is opened. The app adds its own pages to these interfaces, with
 * `declare module '@/platform'`.
 */
/* eslint-disable @typescript-eslint/no-empty-object-type */

/** The keys are the routes, "/pages/x/y". */
export interface Routes {}
/** The keys are the routes of the tab pages. */
export interface TabRoutes {}
/** The query that each page takes, by route. A page without an entry takes any. */
export interface PageQueries {}
/** The opener's listeners for what the page emits, by route. A page without an entry may emit anything. */
export interface PageAnswers {}

export type Route = keyof Routes
export type TabRoute = keyof TabRoutes

declare const unchecked: unique symbol
/** An address or a query text that the compiler can't check. */
export type Link = string & { readonly [unchecked]: true }

/** For a route or a query from outside (the server, the address bar, storage). An unknown route opens the home tab. */
export const asLink = (text: string) => text as Link

export type QueryValue = string | number | boolean | null | undefined
export type Query = Record<string, string>
/** The opener's listeners for what the opened page emits, by name. */
export type PageListeners = Record<string, (...values: never[]) => void>

/** The query as the opener writes it. */
export type QueryOf<To> = To extends keyof PageQueries ? PageQueries[To] : Record<string, QueryValue>
/** The query as the page reads it: all values are texts, and a link may have left out any of them. */
export type QueryIn<At> = At extends keyof PageQueries ? { [Name in keyof PageQueries[At]]?: string } : Query

export type ListenersOf<To> = To extends keyof PageAnswers ? Partial<PageAnswers[To]> : PageListeners
/** The arguments of the page's `emit`: a name and its values. */
export type AnswerOf<At> = At extends keyof PageAnswers
  ? {
      [Name in keyof PageAnswers[At]]: PageAnswers[At][Name] extends (...values: infer Values) => void
        ? [name: Name, ...values: Values]
        : never
    }[keyof PageAnswers[At]]
  : [name: string, ...values: unknown[]]
