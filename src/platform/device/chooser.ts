import { Capacitor } from '@capacitor/core'
import { showToast } from '../feedback/toastAndMask'
import { chooseEntry } from './chooseEntry'
import { cropPicture } from './cropPicture'
import { readFile } from './files'
import { checkPermission, ensurePermission } from './permissions'
import { drawImage, imageInfo, videoInfo, type VideoInfo } from './pictures'

/** The user has backed out of choosing. */
export class Cancelled extends Error {
  constructor() {
    super('已取消')
    this.name = 'Cancelled'
  }
}

/** The user has refused the camera earlier, so the caller must say why it is needed before the system asks again. */
export class CameraRefused extends Error {
  constructor() {
    super('没有使用相机的权限')
    this.name = 'CameraRefused'
  }
}

export interface ChosenFile {
  /** Can be used as the `src` of a picture or a video. */
  path: string
  size: number
  name: string
}
export type ChosenVideo = ChosenFile & VideoInfo

type FileSource = 'album' | 'camera' | 'both'

/** Android's web view opens either the album or the camera, so the user is asked first. iPhones ask by themselves. */
const askSource = async (source: FileSource): Promise<FileSource> => {
  if (source !== 'both' || Capacitor.getPlatform() !== 'android') return source
  const entry = await chooseEntry(['拍摄', '从手机相册选择'])
  if (entry === undefined) throw new Cancelled()
  return entry === 0 ? 'camera' : 'album'
}

/** The web view would ask for the permission, too, but doesn't report a refusal: the camera just wouldn't open. */
const ensureCamera = async (): Promise<void> => {
  const before = await checkPermission('camera')
  if (before === 'denied' || before === 'blocked') throw new CameraRefused()
  if (!(await ensurePermission('camera'))) throw new Cancelled()
}

/** Web views open a file chooser only within seconds after a tap. If the questions took longer, ask for another tap. */
const ensureRecentTap = async (): Promise<void> => {
  const isLate = 'userActivation' in navigator && !navigator.userActivation.isActive
  if (isLate && (await chooseEntry(['继续'])) === undefined) throw new Cancelled()
}

const askFiles = async (kind: 'image' | 'video', source: FileSource, multiple: boolean): Promise<File[]> => {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*` // exactly this, or else phones don't offer the camera
  if ((await askSource(source)) === 'camera') {
    await ensureCamera()
    input.setAttribute('capture', 'environment')
  } else input.multiple = multiple
  await ensureRecentTap()
  input.hidden = true
  document.body.append(input)
  try {
    return await new Promise<File[]>((resolve, reject) => {
      const onChange = () => {
        const files = [...(input.files ?? [])].filter(
          (file) => !file.type || file.type.startsWith(`${kind}/`),
        )
        if (files.length) resolve(files)
        else reject(input.files?.length ? new Error('文件格式不支持') : new Cancelled())
      }
      input.addEventListener('change', onChange)
      input.addEventListener('cancel', () => reject(new Cancelled()))
      input.click()
    })
  } finally {
    input.remove()
  }
}

const toChosenFile = (file: Blob, name: string): ChosenFile => ({
  path: URL.createObjectURL(file),
  size: file.size,
  name,
})

/** Longer side of a compressed picture in px: enough for every shop platform. */
const MAX_SIDE = 2048
/** Pictures up to this size (in bytes) aren't compressed. */
const SMALL = 500 * 1024

const compress = async (picture: ChosenFile, type: string): Promise<ChosenFile> => {
  if (picture.size <= SMALL || type === 'image/gif') return picture
  const { width, height } = await imageInfo(picture.path)
  const scale = Math.min(1, MAX_SIDE / Math.max(width, height))
  const address = await drawImage({
    path: picture.path,
    width: width * scale,
    height: height * scale,
    type: 'image/jpeg',
    quality: 0.85,
  })
  const smaller = await readFile(address)
  if (smaller.size >= picture.size) return picture
  URL.revokeObjectURL(picture.path)
  return toChosenFile(smaller, picture.name.replace(/\.\w+$/, '') + '.jpg')
}

export interface ChooseImagesOptions {
  count?: number
  sizeType?: 'original' | 'compressed'
  source?: FileSource
  /** Lets the user crop each picture to this size in px. */
  crop?: { width: number; height: number }
}

export const chooseImages = async (options: ChooseImagesOptions = {}): Promise<ChosenFile[]> => {
  const { count = 9, sizeType = 'compressed', source = 'both', crop } = options
  const files = await askFiles('image', source, count > 1)
  if (files.length > count) showToast(`最多选择${count}张图片`)
  const pictures: ChosenFile[] = []
  for (const file of files.slice(0, count)) {
    const picture = toChosenFile(file, file.name)
    if (crop) pictures.push(await cropFile(picture, crop))
    else pictures.push(sizeType === 'original' ? picture : await compress(picture, file.type))
  }
  return pictures
}

const cropFile = async (
  picture: ChosenFile,
  size: { width: number; height: number },
): Promise<ChosenFile> => {
  const path = await cropPicture(picture.path, size)
  if (!path) throw new Cancelled()
  return { path, size: (await readFile(path)).size, name: picture.name }
}

export interface ChooseVideoOptions {
  maxSeconds?: number
  source?: FileSource
}

export const chooseVideo = async (options: ChooseVideoOptions = {}): Promise<ChosenVideo> => {
  const { maxSeconds = 60, source = 'both' } = options
  const [file] = await askFiles('video', source, false)
  if (!file) throw new Cancelled()
  const video = toChosenFile(file, file.name)
  const info = await videoInfo(video.path)
  // Phones record a little longer than their limit.
  if (info.duration >= maxSeconds + 1) throw new Error(`视频时长不能超过${maxSeconds}秒`)
  return { ...video, ...info }
}
