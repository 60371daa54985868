import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { $app } from '@/app/app'
import type { QueryValue } from '@/platform'
import type { $api } from '@/project/api'
import type { $user } from '@/project/user'

export type SampleQuery = Record<string, QueryValue>

/** The running app's own. */
export interface Services {
  $api: typeof $api
  $app: typeof $app
  $user: typeof $user
}

/** What a page needs to show its data. */
export interface Sample {
  query?: SampleQuery
  /**
   * What its opener would do: load a record and hand it over. What it gives back joins the query. It runs in the
   * browser, so it is an arrow function that uses nothing from around it.
   */
  prepare?: (services: Services) => Promise<SampleQuery | void> | SampleQuery | void
  /** The mobile number of another demo account than the main one. */
  user?: string
  /** The route that it hands over to at once. */
  leadsTo?: string
  /** A failure panel is what it is there for. */
  showsFailure?: boolean
}

/** By route, without the leading "/". Several samples show several faces of one page. */
export type Samples = Record<string, Sample | Sample[]>

const root = join(import.meta.dirname, '../..')
const filesIn = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .sort()

/** A page is the file of its route. */
const routes = filesIn('src/pages')
  .filter((file) => file.endsWith('.vue') && !/(^|\/)components\//.test(file))
  .map((file) => `pages/${file.slice(0, -'.vue'.length)}`)

const given = new Map<string, Sample[]>()
for (const file of filesIn('tests/samples')) {
  const { default: samples } = (await import(/* @vite-ignore */ `../samples/${file}`)) as { default: Samples }
  for (const [route, sample] of Object.entries(samples))
    given.set(route, [...(given.get(route) ?? []), ...[sample].flat()])
}

export const samplesWithoutPage = [...given.keys()].filter((route) => !routes.includes(route))

/** Every page, once for each of its samples. */
export const visits = routes.flatMap((route) =>
  (given.get(route) ?? [{}]).map((sample, index) => ({
    route,
    sample,
    name: index ? `${route} ${index + 1}` : route,
  })),
)
