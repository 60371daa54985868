import gcoord from 'gcoord'

interface LngLat {
  lng: number
  lat: number
}

/** The server keeps the positions of stalls in BD-09, the map works in GCJ-02. */
export function map_tx2bd(longitude: number, latitude: number): LngLat {
  const [lng, lat] = gcoord.transform([longitude, latitude], gcoord.GCJ02, gcoord.BD09)
  return { lng, lat }
}

export function map_bd2tx(longitude: number, latitude: number): LngLat {
  const [lng, lat] = gcoord.transform([longitude, latitude], gcoord.BD09, gcoord.GCJ02)
  return { lng, lat }
}
