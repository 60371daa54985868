import { blobToBase64 } from './files'

/** In the phone's cache, for files that are only handed on. */
const FOLDER = 'handed-on'
/** As one text a large file would not fit into a phone's memory. */
const SLICE = 3 * 1024 * 1024

let emptied: Promise<unknown> | undefined
let files = 0

const cached = async (name: string) => {
  const { Directory, Filesystem } = await import('./plugins')
  return { Filesystem, place: { directory: Directory.Cache, path: name ? `${FOLDER}/${name}` : FOLDER } }
}

/** Whatever an earlier run has left, such as an installed update, goes first. */
const emptyFolder = async (): Promise<void> => {
  const { Filesystem, place } = await cached('')
  await Filesystem.rmdir({ ...place, recursive: true }).catch(() => {})
  await Filesystem.mkdir({ ...place, recursive: true })
}

const newName = async (ending = ''): Promise<string> => {
  await (emptied ??= emptyFolder())
  return `${Date.now()}-${++files}${ending}`
}

const addressOf = async (name: string): Promise<string> => {
  const { Filesystem, place } = await cached(name)
  return (await Filesystem.getUri(place)).uri
}

/** The address of a file to be written there, as native parts know it. */
export const newCacheFile = async (ending: string): Promise<string> => addressOf(await newName(ending))

export const writeCacheFile = async (content: Blob): Promise<string> => {
  const name = await newName()
  const { Filesystem, place } = await cached(name)
  for (let start = 0; start < content.size; start += SLICE)
    await Filesystem.appendFile({ ...place, data: await blobToBase64(content.slice(start, start + SLICE)) })
  return addressOf(name)
}

/** By any address of the file. */
export const deleteCacheFile = async (address: string): Promise<void> => {
  const { Filesystem, place } = await cached(address.slice(address.lastIndexOf('/') + 1))
  await Filesystem.deleteFile(place).catch(() => {})
}
