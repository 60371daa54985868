import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { $app } from '@/app/app'
import type { QueryValue } from '@/platform'
import type { $api } from '@/project/api'
import type { $user } from '@/project/user'

export type SampleQuery = Record<string, QueryValue>

/** The services of the running app. */
export interface Services {
  $api: typeof $api
  $app: typeof $app
  $user: typeof $user
}

/** What a page needs to be opened with data. */
export interface Sample {
  query?: SampleQuery
  /**
   * Does what the page that opens it would do, such as storing a record. The result is added to the query. It is
   * executed in the browser, so it must be an arrow function that uses no variables of its file.
   */
  prepare?: (services: Services) => Promise<SampleQuery | void> | SampleQuery | void
  /** The route that the page immediately redirects to. */
  redirectsTo?: string
}

/** By route, without the leading "/". A page with several samples is opened several times. */
export type Samples = Record<string, Sample | Sample[]>

const root = join(import.meta.dirname, '../..')
const filesIn = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .sort()

/** Each page is a file with the path of its route. */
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

/** All pages, once for each of their samples. */
export const visits = routes.flatMap((route) =>
  (given.get(route) ?? [{}]).map((sample, index) => ({
    route,
    sample,
    name: index ? `${route} ${index + 1}` : route,
  })),
)
