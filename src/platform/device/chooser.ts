import { Capacitor } from '@capacitor/core'
import { chooseEntry } from './choice'
import { cropPicture } from './crop'
import { readFile } from './files'
import { notice } from './notice'
import { checkPermission, obtainPermission } from './permissions'
import { drawImage, imageInfo, videoInfo, type VideoInfo } from './pictures'

/** Backing out of a chooser, a sheet or a map rejects with this. */
export class Cancelled extends Error {
  constructor() {
    super('已取消')
    this.name = 'Cancelled'
  }
}

/** The camera was refused at an earlier time: the system doesn't ask again by itself. */
export class CameraRefused extends Error {
  constructor() {
    super('没有使用相机的权限')
    this.name = 'CameraRefused'
  }
}

export interface ChosenFile {
  /** Can stand in the `src` of a picture or a video. */
  path: string
  size: number
  name: string
}
export type ChosenVideo = ChosenFile & VideoInfo

type FileSource = 'album' | 'camera' | 'both'

/** The web view of an Android phone opens either the album or the camera: ask first. iPhones ask by themselves. */
const askSource = async (source: FileSource): Promise<FileSource> => {
  if (source !== 'both' || Capacitor.getPlatform() !== 'android') return source
  const entry = await chooseEntry(['拍摄', '从手机相册选择'])
  if (entry === undefined) throw new Cancelled()
  return entry === 0 ? 'camera' : 'album'
}

/** The web view would ask too, but keep a refusal to itself: the camera would stay shut without a word. */
const openCamera = async (): Promise<void> => {
  const before = await checkPermission('camera')
  if (before === 'denied' || before === 'blocked') throw new CameraRefused()
  if (!(await obtainPermission('camera'))) throw new Cancelled()
}

/** A web view opens its chooser only within seconds of a tap, which the system's questions may have used up. */
const askTap = async (): Promise<void> => {
  const isLate = 'userActivation' in navigator && !navigator.userActivation.isActive
  if (isLate && (await chooseEntry(['继续'])) === undefined) throw new Cancelled()
}

const askFiles = async (kind: 'image' | 'video', source: FileSource, multiple: boolean): Promise<File[]> => {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*` // exactly this, or a phone does not offer its camera
  if ((await askSource(source)) === 'camera') {
    await openCamera()
    input.setAttribute('capture', 'environment')
  } else input.multiple = multiple
  await askTap()
  input.hidden = true
  document.body.append(input)
  try {
    return await new Promise<File[]>((resolve, reject) => {
      const take = () => {
        const files = [...(input.files ?? [])].filter(
          (file) => !file.type || file.type.startsWith(`${kind}/`),
        )
        if (files.length) resolve(files)
        else reject(input.files?.length ? new Error('文件格式不支持') : new Cancelled())
      }
      input.addEventListener('change', take)
      input.addEventListener('cancel', () => reject(new Cancelled()))
      input.click()
    })
  } finally {
    input.remove()
  }
}

const chosen = (file: Blob, name: string): ChosenFile => ({
  path: URL.createObjectURL(file),
  size: file.size,
  name,
})

/** Enough for every shop platform, and a fraction of what a phone's camera makes. */
const LONG_SIDE = 2048
const SMALL = 500 * 1024

const compress = async (picture: ChosenFile, type: string): Promise<ChosenFile> => {
  if (picture.size <= SMALL || type === 'image/gif') return picture
  const { width, height } = await imageInfo(picture.path)
  const scale = Math.min(1, LONG_SIDE / Math.max(width, height))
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
  return chosen(smaller, picture.name.replace(/\.\w+$/, '') + '.jpg')
}

export interface ChooseImagesOptions {
  count?: number
  sizeType?: 'original' | 'compressed'
  source?: FileSource
  /** The user cuts each picture to this size, in px. */
  crop?: { width: number; height: number }
}

export const chooseImages = async (options: ChooseImagesOptions = {}): Promise<ChosenFile[]> => {
  const { count = 9, sizeType = 'compressed', source = 'both', crop } = options
  const files = await askFiles('image', source, count > 1)
  if (files.length > count) notice(`最多选择${count}张图片`)
  const pictures: ChosenFile[] = []
  for (const file of files.slice(0, count)) {
    const picture = chosen(file, file.name)
    if (crop) pictures.push(await cut(picture, crop))
    else pictures.push(sizeType === 'original' ? picture : await compress(picture, file.type))
  }
  return pictures
}

const cut = async (picture: ChosenFile, size: { width: number; height: number }): Promise<ChosenFile> => {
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
  const video = chosen(file, file.name)
  const info = await videoInfo(video.path)
  // Recorders run on for a moment after their limit.
  if (info.duration >= maxSeconds + 1) throw new Error(`视频时长不能超过${maxSeconds}秒`)
  return { ...video, ...info }
}
