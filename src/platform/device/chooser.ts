import { Capacitor } from '@capacitor/core'
import { showToast } from '../feedback/toastAndMask'
import { chooseEntry } from './chooseEntry'
import { holdTaps } from '../pages/tapShield'
import { untilInForeground } from '../pages/visibility'
import { cropPicture } from './cropPicture'
import { checkPermission, ensurePermission } from './permissions'
import { videoInfo, type VideoInfo } from './pictures'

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

export interface ChosenVideo extends VideoInfo {
  /** Can be used as the video's `src`. */
  path: string
  size: number
}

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
  // A second tap would open the album twice.
  holdTaps()
  try {
    const files = await new Promise<File[]>((resolve, reject) => {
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
    // Android can report the files before the app is back in front, which then would end the caller's loading mask.
    await untilInForeground()
    return files
  } finally {
    input.remove()
  }
}

export interface ChooseImagesOptions {
  count?: number
  source?: FileSource
  /** Lets the user crop each picture to this size in px. */
  crop?: { width: number; height: number }
}

/** Resolves with the addresses of the chosen pictures, in full size unless they were cropped. */
export const chooseImages = async (options: ChooseImagesOptions = {}): Promise<string[]> => {
  const { count = 9, source = 'both', crop } = options
  const files = await askFiles('image', source, count > 1)
  if (files.length > count) showToast(`最多选择${count}张图片`)
  const pictures = files.slice(0, count).map((file) => URL.createObjectURL(file))
  if (!crop) return pictures
  const cropped: string[] = []
  for (const picture of pictures) {
    const path = await cropPicture(picture, crop)
    if (!path) throw new Cancelled()
    cropped.push(path)
  }
  return cropped
}

export interface ChooseVideoOptions {
  maxSeconds?: number
  source?: FileSource
}

export const chooseVideo = async (options: ChooseVideoOptions = {}): Promise<ChosenVideo> => {
  const { maxSeconds = 60, source = 'both' } = options
  const [file] = await askFiles('video', source, false)
  if (!file) throw new Cancelled()
  const path = URL.createObjectURL(file)
  const info = await videoInfo(path)
  // Phones record a little longer than their limit.
  if (info.duration >= maxSeconds + 1) throw new Error(`视频时长不能超过${maxSeconds}秒`)
  return { path, size: file.size, ...info }
}
