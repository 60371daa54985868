/** What the phone has kept may come from an older version or an odd reply: a value of the wrong shape is absent. */
import { storage } from '@/platform'
import { read, type Shape } from './shape'

/** The stored value, read by its shape: `stored<Shop | undefined>(key, having('id'))`. */
export const stored = <T>(key: string, shape: NoInfer<Shape<T>>): T => read<T>(storage.get(key), shape)

/** Unlike a reply, a record in place of a stored list is no list. */
export function storedList<Row>(key: string, row: NoInfer<Shape<Row>>): Row[] {
  const list = storage.get(key)
  return Array.isArray(list) ? read<Row[]>(list, [row] as Shape<Row[]>) : []
}
