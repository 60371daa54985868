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
    // Served under a type of this table only: the sender's own could be that of a web page.
    const named = /\.(\w+)$/.exec(file.name.toLowerCase())?.[1].replace('jpeg', 'jpg')
    const types = Object.keys(endings)
    const type = types.find((one) => one === file.type) ?? types.find((one) => endings[one] === named)
    if (!type) return refuse('只能上传图片或视频')
    const bytes = await file.arrayBuffer()
    const name = `${this.files.size + 1}.${endings[type]}`
    this.files.set(name, { bytes, type })
    return { id: this.files.size, address: `/api/files/uploads/${name}` }
  }

  get(name: string) {
    return this.files.get(name)
  }
}

export const makeUploads = () => new Uploads()
