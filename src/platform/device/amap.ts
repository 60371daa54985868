import { settings } from '@/settings'
import type { Place, Position } from './place'

interface Poi {
  name: string
  /** An empty list when the map knows none. */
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
    search(words: string, answer: Answer): void
    searchNearBy(words: string, center: [number, number], radius: number, answer: Answer): void
  }
}
type Answer = (status: string, result: { poiList?: { pois: Poi[] } }) => void

declare global {
  interface Window {
    AMap?: AMap
    _AMapSecurityConfig?: { securityJsCode: string }
  }
}

let loading: Promise<AMap> | undefined

/** The map is its maker's own script, fetched when a place is first chosen. */
export const loadMap = (): Promise<AMap> => {
  loading ??= new Promise<AMap>((resolve, reject) => {
    window._AMapSecurityConfig = { securityJsCode: settings.amapSecurityCode }
    const script = document.createElement('script')
    script.src = `https://webapi.amap.com/maps?v=2.0&key=${encodeURIComponent(settings.amapWebKey)}&plugin=AMap.PlaceSearch`
    script.onload = () => (window.AMap ? resolve(window.AMap) : reject(new Error('地图加载失败')))
    script.onerror = () => {
      script.remove()
      reject(new Error('地图加载失败'))
    }
    document.head.append(script)
  }).catch((error: unknown) => {
    loading = undefined
    throw error
  })
  return loading
}

const toPlaces = (pois: Poi[] = []): Place[] =>
  pois.flatMap(({ name, address, location }) =>
    location
      ? [{ lng: location.lng, lat: location.lat, name, address: typeof address === 'string' ? address : '' }]
      : [],
  )

/** Places that fit the words, or without words those around the position. */
export const findPlaces = async (words: string, around: Position): Promise<Place[]> => {
  const map = await loadMap()
  const search = new map.PlaceSearch({ pageSize: 20, extensions: 'all' })
  return new Promise((resolve) => {
    const answer: Answer = (_status, result) => resolve(toPlaces(result.poiList?.pois))
    if (words) search.search(words, answer)
    else search.searchNearBy('', [around.lng, around.lat], 1000, answer)
  })
}
