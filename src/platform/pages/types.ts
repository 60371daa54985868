import type { Component } from 'vue'
import type { Open } from './navigation'
import type { AnswerOf, Link, PageListeners, Query, QueryIn, QueryValue } from './routes'

export type { PageListeners, Query, QueryValue }
export type PageAnimation = 'default' | 'slide-up' | 'fade' | 'none'

export interface OpenOptions {
  /** A record is escaped; a text ("a=1&b=2", from a link) is passed on unchanged. */
  query?: Record<string, QueryValue> | string
  /** By default the one that the page table names for the route. */
  animation?: PageAnimation
  events?: PageListeners
}

export interface CloseOptions {
  /** How many pages close: this one and those below it. `Infinity` leaves only the lowest. */
  pages?: number
  /** By default the one with which the page opened. */
  animation?: PageAnimation
}

/** Lets the opener see whether the page is still open, and close it. */
export interface OpenedPage {
  readonly isOpen: boolean
  close(): void
}

declare module 'vue' {
  interface ComponentCustomOptions {
    /** For a page that shows next to nothing without its data: it is mounted before its opening animation, to request them sooner. */
    startsEmpty?: boolean
  }
}

export interface PageInfo {
  /** Without the leading "/". */
  route: string
  query: Query
  /** What the page has passed to `expose`. */
  exposed: Record<string, unknown>
}

export interface Measures {
  windowWidth: number
  /** Without title bar and tab bar. */
  windowHeight: number
  statusBarHeight: number
  safeAreaInsets?: { top: number; bottom: number; left: number; right: number }
}

export interface BarColors {
  background: string
  color: string
}

/** `At` is the page's route. With it, query and answers are typed. */
export interface PageContext<At = Link> {
  /** Without the leading "/". */
  readonly route: string
  readonly query: QueryIn<At>
  /** Route and query: "/pages/x/y?a=1". */
  readonly address: string
  readonly isTop: boolean
  /** False as soon as the page is closed or replaced, even while it is still moving away. */
  readonly isOpen: boolean
  /** Shared by all components of the page. If the same address is opened again, that page has another one. */
  readonly instance: object
  /** Calls the opener's listener of that name, if there is one. Works after the page has closed, too. */
  emit(...answer: AnswerOf<At>): void
  /** Closes this page, wherever it is in the stack. Does nothing if it is closed already. */
  close(options?: CloseOptions): void
  /** Opens another page in place of this one. Does nothing if this one is closed already. */
  readonly replace: Open
  /** Shows the loading mask, which blocks touches while this page is on top, until `hideLoading` or for 25 seconds. */
  showLoading(title?: string): void
  /** One call is enough, however often `showLoading` was called. */
  hideLoading(): void
  /** No proof that a request is running: the mask ends by itself, and when the user returns to the app. */
  readonly isMasked: boolean
  expose(members: Record<string, unknown>): void
  setTitle(title: string): void
  setBarColor(colors: BarColors): void
  setBarButton(text: string): void
  measures(): Measures
}

/** How a page differs from the default: red title bar, grey background, slides in from the right. */
export type PageStyle =
  | 'own-bar' // no title bar: the page draws its header itself
  | 'white-bar'
  | 'white-page'
  | 'bounces' // bounces when it is scrolled past its ends
  | 'slides-up'
  | 'fades-in'
  | 'overlay' // transparent: the page below stays visible and isn't hidden for its hooks
  | 'quit' // a back press on it leaves the app

export interface TitleBarButton {
  text: string
  look: 'text' | 'bold' | 'icon'
}

/** One page of the page table. */
export interface PageRecord {
  /** Without the leading "/". */
  route: string
  title: string
  styles: readonly PageStyle[]
  button?: TitleBarButton
}

export interface TabItem {
  text: string
  route: string
  picture: string
  selectedPicture: string
}

export type ViewLoader = () => Promise<{ default: Component }>

export interface PageSetup {
  /** The first one is the page that the app starts with. */
  pages: readonly PageRecord[]
  /** The first one is the home tab. */
  tabs: readonly TabItem[]
  /** Returns the function that loads the page's component. */
  view(route: string): ViewLoader
  /** Called on a back press on a page with the style 'quit'. */
  leaveApp?(): void
}
