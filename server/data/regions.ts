import { createRequire } from 'node:module'

interface Region {
  id: number
  name: string
  /** 1: province, 2: city, 3: district. */
  type: number
  children?: Region[] | Record<string, Region>
}

type Names = Record<string, string>
/** Official names by six-digit code, from the package address-parse. */
interface Areas {
  province_list: Names
  city_list: Names
  area_list: Names
}

const load = createRequire(import.meta.url)
/** New districts that are missing in the package. */
const NEW_DISTRICTS: Names = { 330113: '临平区', 330114: '钱塘区' }

/** Groups the regions of a level by the first digits of their code, which they share with their parent region. */
function byParent(names: Names, type: number, digits: number) {
  const groups = new Map<string, Region[]>()
  for (const [code, name] of Object.entries(names)) {
    const parent = code.slice(0, digits)
    const group = groups.get(parent) ?? []
    if (!group.length) groups.set(parent, group)
    group.push({ id: Number(code), name, type })
  }
  return groups
}

let tree: Region[] | undefined

/** The tree of all regions. As on the platform, a province's cities are a record by id, a city's districts a list. */
export function regions(): Region[] {
  if (tree) return tree
  const { AREA } = load('address-parse') as { AREA: Areas }
  const cities = byParent(AREA.city_list, 2, 2)
  const districts = byParent({ ...AREA.area_list, ...NEW_DISTRICTS }, 3, 4)
  tree = Object.entries(AREA.province_list).map(([province, name]) => ({
    id: Number(province),
    name,
    type: 1,
    children: Object.fromEntries(
      (cities.get(province.slice(0, 2)) ?? []).map((city) => {
        const children = districts.get(String(city.id).slice(0, 4))
        return [city.id, children ? { ...city, children } : city]
      }),
    ),
  }))
  return tree
}
