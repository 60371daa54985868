import type { Component, Ref } from 'vue'
import type { Open } from './navigation'
import type { AnswerOf, Link, PageListeners, Query, QueryIn, QueryValue } from './routes'

export type { PageListeners, Query, QueryValue }
export type PageAnimation = 'default' | 'slide-up' | 'fade' | 'none'

export interface OpenOptions {
  /** A record is escaped in here; a ready text ("a=1&b=2", from a link) is passed on as it stands. */
  query?: Record<string, QueryValue> | string
  /** Without it: what the page table says for the route. */
  animation?: PageAnimation
  events?: PageListeners
}

export interface CloseOptions {
  /** So many pages close: this one and those beneath it. `Infinity` leaves only the lowest. */
  pages?: number
  /** The page leaves in another way than it came. */
  animation?: PageAnimation
}

export interface OpenedPage {
  isOpen(): boolean
  close(): void
}

declare module 'vue' {
  interface ComponentCustomOptions {
    /** Of a page that draws next to nothing before its data come: it asks for them while its frame is drawn. */
    startsEmpty?: boolean
  }
}

export interface PageInfo {
  /** Without the leading "/". */
  route: string
  query: Query
  /** What the page gave to `expose`. */
  exposed: Record<string, unknown>
}

export interface Measures {
  windowWidth: number
  /** The page's own area: without title bar and tab bar. */
  windowHeight: number
  statusBarHeight: number
  safeAreaInsets?: { top: number; bottom: number; left: number; right: number }
}

export interface BarColors {
  background: string
  color: string
}

/** `At` is the page's route, where it names it. */
export interface PageContext<At = Link> {
  /** Without the leading "/". */
  readonly route: string
  readonly query: QueryIn<At>
  /** As it was opened: "/pages/x/y?a=1". */
  readonly address: string
  readonly isTop: Readonly<Ref<boolean>>
  /** False from the moment in which the page is closed or replaced. */
  readonly isOpen: Readonly<Ref<boolean>>
  /** The page's outer box: hand it to `:teleport` of popups. */
  readonly box: Readonly<Ref<HTMLElement | undefined>>
  /** Answers the opener, also after the page has closed. Nobody listens: nothing happens. */
  emit(...answer: AnswerOf<At>): void
  /** Closes this page and never another in its place; nothing once it has closed. */
  close(options?: CloseOptions): void
  /** Puts another page in the place of this one; nothing once it has closed. */
  readonly replace: Open
  /** Blocks touches while this page is on top, until `hideLoading` or 25 seconds after the last call. */
  showLoading(title?: string): void
  /** Ends this page's mask, however often it was shown. */
  hideLoading(): void
  /** Its mask is up. A return to the app takes all masks away, whatever is under way. */
  readonly isMasked: Readonly<Ref<boolean>>
  expose(members: Record<string, unknown>): void
  setTitle(title: string): void
  setBarColor(colors: BarColors): void
  setBarButton(text: string): void
  measures(): Measures
}

/** What sets a page apart from the default: red title bar, grey ground, slides in from the right. */
export type PageStyle =
  | 'own-bar' // no title bar: the page draws its header itself
  | 'white-bar'
  | 'white-page'
  | 'bounces' // gives way when it is pulled past its ends
  | 'slides-up'
  | 'fades-in'
  | 'overlay' // transparent, the page beneath stays drawn and alive
  | 'quit' // a back press on it leaves the app
  | 'sets-title' // replaces the title of the table when it loads

export interface BarButton {
  text: string
  look: 'text' | 'bold' | 'icon'
}

/** One page of the page table. */
export interface PageRecord {
  /** Without the leading "/". */
  route: string
  title: string
  styles: readonly PageStyle[]
  button?: BarButton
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
  /** What loads the component of a route. */
  view(route: string): ViewLoader
  /** A back press on a quit page. */
  leaveApp?(): void
}
