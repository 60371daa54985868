/**
 * What the compiler knows of the app's pages. The platform knows none of them: the app adds its own to these
 * interfaces, with `declare module '@/platform'`.
 */
/* eslint-disable @typescript-eslint/no-empty-object-type */

/** Its keys are the routes, "/pages/x/y". */
export interface Routes {}
/** Its keys are the routes of the tab pages. */
export interface TabRoutes {}
/** By route: the query that the page takes. A page without an entry takes any. */
export interface PageQueries {}
/** By route: the answers that the page gives its opener, as listeners. A page without an entry may give any. */
export interface PageAnswers {}

export type Route = keyof Routes
export type TabRoute = keyof TabRoutes

declare const unchecked: unique symbol
/** An address or a query text that the compiler can't check. */
export type Link = string & { readonly [unchecked]: true }

/**
 * Lets a ready-made text from outside (the server, the address bar, storage) stand for a route or a query. A route
 * that turns out to be unknown leads to the home tab.
 */
export const asLink = (text: string) => text as Link

export type QueryValue = string | number | boolean | null | undefined
export type Query = Record<string, string>
/** Listeners for answers of the opened page, by name. Each is called with none, one or two values. */
export type PageListeners = Record<string, (...values: never[]) => void>

/** The query as the opener gives it. */
export type QueryOf<To> = To extends keyof PageQueries ? PageQueries[To] : Record<string, QueryValue>
/** The query as the page reads it: texts, of which a link may have left out any. */
export type QueryIn<At> = At extends keyof PageQueries ? { [Name in keyof PageQueries[At]]?: string } : Query

export type ListenersOf<To> = To extends keyof PageAnswers ? Partial<PageAnswers[To]> : PageListeners
/** The name of an answer, and its values. */
export type AnswerOf<At> = At extends keyof PageAnswers
  ? {
      [Name in keyof PageAnswers[At]]: PageAnswers[At][Name] extends (...values: infer Values) => void
        ? [name: Name, ...values: Values]
        : never
    }[keyof PageAnswers[At]]
  : [name: string, ...values: unknown[]]
