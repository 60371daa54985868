import { storage } from '@/platform'
import { read, type Shape } from './shape'

/**
 * Reads a value from the phone's store by its shape, since it may come from an older version of the app:
 * `stored<Shop | undefined>(key, having('id', shopShape))`.
 */
export const stored = <T>(key: string, shape: NoInfer<Shape<T>>): T => read<T>(storage.get(key), shape)

/** Like `stored`, but empty for anything that is not a list. In a reply, a record may stand for a list. */
export function storedList<Row>(key: string, row: NoInfer<Shape<Row>>): Row[] {
  const list = storage.get(key)
  return Array.isArray(list) ? read<Row[]>(list, [row] as Shape<Row[]>) : []
}
