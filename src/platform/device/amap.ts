/*
 * Loads the map service's script into the document and searches it for places. `findPlaces` waits
 * for `loadMap`, searches by words or around a position, and turns the service's callback into a
 * promise, with `toPlaces` converting the answer. One promise for the script is shared by the
 * whole module, so simultaneous callers add it only once.
 */
import { settings } from '@/settings'
import type { Place, Position } from './place'

interface Poi {
  name: string
  /** The map service sends an empty list if it knows none. */
  address: string | unknown[]
  location?: Position
}
interface AMap {
  Map: new (
    box: HTMLElement,
    options: { zoom: number; center?: [number, number] },
  ) => {
    getCenter(): Position
    setCenter(center: [number, number]): void
    on(event: 'moveend' | 'complete', listener: () => void): void
    destroy(): void
  }
  PlaceSearch: new (options: { pageSize: number; extensions: 'all' }) => {
    search(words: string, callback: SearchCallback): void
    searchNearBy(words: string, center: [number, number], radius: number, callback: SearchCallback): void
  }
}
type SearchCallback = (status: string, result: { poiList?: { pois: Poi[] } }) => void

declare global {
  interface Window {
    AMap?: AMap
    _AMapSecurityConfig?: { securityJsCode: string }
  }
}

let loading: Promise<AMap> | undefined

/** Loads the map service's script when it is first needed. */
export const loadMap = (): Promise<AMap> => {
  loading ??= new Promise<AMap>((resolve, reject) => {
    window._AMapSecurityConfig = { securityJsCode: settings.amapSecurityCode }
    const script = document.createElement('script')
    script.src = `https://webapi.amap.com/maps?v=2.0&key=${encodeURIComponent(settings.amapWebKey)}&plugin=AMap.PlaceSearch`
    // A script can load without defining `AMap`, which counts as a failure too.
    script.onload = () => (window.AMap ? resolve(window.AMap) : reject(new Error('地图加载失败')))
    script.onerror = () => {
      script.remove()
      reject(new Error('地图加载失败'))
    }
    document.head.append(script)
  }).catch((error: unknown) => {
    // Forgets the failed attempt, so that the next call tries again instead of receiving the same
    // rejection.
    loading = undefined
    throw error
  })
  return loading
}

/**
 * Drops entries without a location, and replaces an address that isn't text with an empty one.
 */
const toPlaces = (pois: Poi[] = []): Place[] =>
  pois.flatMap(({ name, address, location }) =>
    location
      ? [{ lng: location.lng, lat: location.lat, name, address: typeof address === 'string' ? address : '' }]
      : [],
  )

/** Finds places by their name, or without `words` the places near the position. */
export const findPlaces = async (words: string, around: Position): Promise<Place[]> => {
  const map = await loadMap()
  const search = new map.PlaceSearch({ pageSize: 20, extensions: 'all' })
  return new Promise((resolve) => {
    // The status is ignored: an answer without `poiList` resolves with an empty list.
    const callback: SearchCallback = (_status, result) => resolve(toPlaces(result.poiList?.pois))
    if (words) search.search(words, callback)
    else search.searchNearBy('', [around.lng, around.lat], 1000, callback)
  })
}
