import { refuse } from '../reply'

interface Stored {
  bytes: ArrayBuffer
  type: string
}

const MOST_BYTES = 50 * 1024 * 1024
const endings: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/gif': 'gif',
  'image/webp': 'webp',
  'video/mp4': 'mp4',
  'video/quicktime': 'mov',
  'video/webm': 'webm',
}

/** Pictures and videos that were sent here. They live as long as the server's state. */
export class Uploads {
  private readonly files = new Map<string, Stored>()

  async save(file: File | undefined) {
    if (!file?.size) return refuse('请选择要上传的文件')
    if (file.size > MOST_BYTES) refuse('文件不能超过50M')
    const ending = endings[file.type] ?? /\.(jpe?g|png|gif|webp|mp4|mov)$/i.exec(file.name)?.[1].toLowerCase()
    if (!ending) return refuse('只能上传图片或视频')
    const type = file.type || Object.keys(endings).find((one) => endings[one] === ending) || 'image/jpeg'
    const name = `${this.files.size + 1}.${ending}`
    this.files.set(name, { bytes: await file.arrayBuffer(), type })
    return { id: this.files.size, address: `/api/files/uploads/${name}` }
  }

  get(name: string) {
    return this.files.get(name)
  }
}

export const makeUploads = () => new Uploads()
