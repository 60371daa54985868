import { isRemote, readFile } from './files'

/** Larger canvases stay empty on iPhones. */
export const MAX_PIXELS = 16_000_000

/** The local files of uploaded pictures and videos by their new addresses, until the app closes. */
const uploadedFiles = new Map<string, string>()

/** From now on, `localCopyOf(address)` is this file: on a weak line it would take seconds to load it back. */
export const keepLocalCopy = (address: string, path: string): void => void uploadedFiles.set(address, path)
export const dropLocalCopy = (address: string): void => void uploadedFiles.delete(address)

export const localCopyOf = (address: string): string => uploadedFiles.get(address) ?? address

const loadImage = (address: string): Promise<HTMLImageElement> =>
  new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('图片读取失败'))
    image.src = address
  })

/** A canvas can't export a picture from another site, so that is copied first. */
const withLocalCopy = async <T>(path: string, use: (address: string) => Promise<T>): Promise<T> => {
  const local = localCopyOf(path)
  if (!isRemote(local)) return use(local)
  const address = URL.createObjectURL(await readFile(path))
  try {
    return await use(address)
  } finally {
    URL.revokeObjectURL(address)
  }
}

export const imageInfo = async (path: string): Promise<{ width: number; height: number }> => {
  const { naturalWidth, naturalHeight } = await loadImage(path)
  return { width: naturalWidth, height: naturalHeight }
}

export interface DrawOptions {
  path: string
  width?: number
  height?: number
  /** In px. A picture with a longer side is made smaller. */
  maxSide?: number
  type?: 'image/png' | 'image/jpeg'
  quality?: number
}

const drawOnCanvas = (
  source: CanvasImageSource,
  width: number,
  height: number,
  { type = 'image/png', quality = 0.92 }: Pick<DrawOptions, 'type' | 'quality'>,
): string => {
  const scale = Math.min(1, Math.sqrt(MAX_PIXELS / (width * height)))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('图片处理失败')
  if (type === 'image/jpeg') {
    // Transparent parts would turn black, as JPEG has no transparency.
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
  }
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL(type, quality)
}

/** Draws the picture at another size (by default its own). Resolves with a "data:" address. */
export const drawImage = (options: DrawOptions): Promise<string> =>
  withLocalCopy(options.path, async (address) => {
    const image = await loadImage(address)
    const { width = image.naturalWidth, height = image.naturalHeight, maxSide = Infinity } = options
    const scale = Math.min(1, maxSide / Math.max(width, height))
    return drawOnCanvas(image, width * scale, height * scale, options)
  })

/** Longer side of a compressed picture in px: enough for every shop platform. */
const MAX_SIDE = 2048
/** Pictures up to this size (in bytes) aren't compressed. */
const SMALL = 500 * 1024

/**
 * Makes a photo small enough to be sent, which takes a phone about a second. Resolves with the address of the new file, or
 * with `path` if that is small already.
 */
export const compressPicture = async (path: string): Promise<string> => {
  const { size, type } = await readFile(path)
  if (size <= SMALL || type === 'image/gif') return path
  const drawn = await drawImage({ path, maxSide: MAX_SIDE, type: 'image/jpeg', quality: 0.85 })
  const smaller = await readFile(drawn)
  return smaller.size < size ? URL.createObjectURL(smaller) : path
}

export interface VideoInfo {
  duration: number
  width: number
  height: number
}

const openVideo = async <T>(
  address: string,
  event: string,
  use: (video: HTMLVideoElement) => T,
): Promise<T> => {
  const video = document.createElement('video')
  if (isRemote(address)) video.crossOrigin = 'anonymous'
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: address })
  try {
    await new Promise<void>((resolve, reject) => {
      video.addEventListener(event, () => resolve(), { once: true })
      // Phones decode the first frame only after a seek.
      video.addEventListener('loadedmetadata', () => (video.currentTime = 0.001), { once: true })
      video.addEventListener('error', () => reject(new Error('视频读取失败')), { once: true })
      video.load()
    })
    return use(video)
  } finally {
    video.removeAttribute('src')
    video.load()
  }
}

export const videoInfo = (path: string): Promise<VideoInfo> =>
  openVideo(path, 'loadedmetadata', ({ duration, videoWidth, videoHeight }) => ({
    duration,
    width: videoWidth,
    height: videoHeight,
  }))

/** Resolves with a JPEG as a "data:" address. Loads only the video's beginning. */
export const videoFirstFrame = (path: string): Promise<string> =>
  openVideo(localCopyOf(path), 'seeked', (video) =>
    drawOnCanvas(video, video.videoWidth, video.videoHeight, { type: 'image/jpeg', quality: 0.9 }),
  )
