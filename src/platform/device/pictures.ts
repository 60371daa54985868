import { isRemote, readFile } from './files'

/** Larger canvases stay empty on iPhones. */
export const MAX_PIXELS = 16_000_000

const loadImage = (address: string): Promise<HTMLImageElement> =>
  new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('图片读取失败'))
    image.src = address
  })

/** A canvas can't export a picture from another site, so that is copied first. */
const withLocalCopy = async <T>(path: string, use: (address: string) => Promise<T>): Promise<T> => {
  if (!isRemote(path)) return use(path)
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
    return drawOnCanvas(
      image,
      options.width ?? image.naturalWidth,
      options.height ?? image.naturalHeight,
      options,
    )
  })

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
  openVideo(path, 'seeked', (video) =>
    drawOnCanvas(video, video.videoWidth, video.videoHeight, { type: 'image/jpeg', quality: 0.9 }),
  )
