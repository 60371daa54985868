import { blobToBase64 } from './files'

/** A folder in the phone's cache, for files that are only passed on to a plugin or another app. */
const FOLDER = 'handed-on'
/** Files are written in parts of this size: as a single Base64 text, a large one wouldn't fit into a phone's memory. */
const PART_SIZE = 3 * 1024 * 1024

let emptied: Promise<unknown> | undefined
let lastNumber = 0

const cached = async (name: string) => {
  const { Directory, Filesystem } = await import('./plugins')
  return { Filesystem, place: { directory: Directory.Cache, path: name ? `${FOLDER}/${name}` : FOLDER } }
}

/** Deletes what an earlier start of the app has left, such as an installed update. */
const emptyFolder = async (): Promise<void> => {
  const { Filesystem, place } = await cached('')
  await Filesystem.rmdir({ ...place, recursive: true }).catch(() => {})
  await Filesystem.mkdir({ ...place, recursive: true })
}

const newName = async (ending = ''): Promise<string> => {
  await (emptied ??= emptyFolder())
  return `${Date.now()}-${++lastNumber}${ending}`
}

const addressOf = async (name: string): Promise<string> => {
  const { Filesystem, place } = await cached(name)
  return (await Filesystem.getUri(place)).uri
}

/** Returns the native address ("file://…") of a new file, for a plugin that writes it. */
export const newCacheFile = async (ending: string): Promise<string> => addressOf(await newName(ending))

export const writeCacheFile = async (content: Blob): Promise<string> => {
  const name = await newName()
  const { Filesystem, place } = await cached(name)
  for (let start = 0; start < content.size; start += PART_SIZE)
    await Filesystem.appendFile({
      ...place,
      data: await blobToBase64(content.slice(start, start + PART_SIZE)),
    })
  return addressOf(name)
}

/** Takes the native address of the file or the one for the web view. */
export const deleteCacheFile = async (address: string): Promise<void> => {
  const { Filesystem, place } = await cached(address.slice(address.lastIndexOf('/') + 1))
  await Filesystem.deleteFile(place).catch(() => {})
}
