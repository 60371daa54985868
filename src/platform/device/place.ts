import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { openSheet } from '../controls/openSheet'

/** Longitude and latitude in GCJ-02, the coordinates of Chinese maps. */
export interface Position {
  lng: number
  lat: number
}
export interface Place extends Position {
  name: string
  address: string
}

/** Lets the user choose a place on the map. Resolves with undefined if the user backs out. */
export const choosePlace = async (at?: Position): Promise<Place | undefined> => {
  if (Capacitor.isNativePlatform() && !settings.amapWebKey) throw new Error('当前安装包不支持地图选点')
  return openSheet<Place>(
    () => import('./PlaceSheet.vue'),
    (onAnswer) => ({ at, onAnswer }),
  )
}
