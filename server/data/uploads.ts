/*
 * Keeps uploads in a map under generated names: `save` checks size and type, stores the bytes and
 * returns an address ending in the name that `get` looks up.
 */
import { refuse } from '../reply'

interface Stored {
  bytes: ArrayBuffer
  type: string
}

const MAX_BYTES = 50 * 1024 * 1024
const extensions: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/gif': 'gif',
  'image/webp': 'webp',
  'video/mp4': 'mp4',
  'video/quicktime': 'mov',
  'video/webm': 'webm',
}

/** Uploaded pictures and videos, in memory. */
export class Uploads {
  private readonly files = new Map<string, Stored>()

  async save(file: File | undefined) {
    if (!file?.size) return refuse('请选择要上传的文件')
    if (file.size > MAX_BYTES) refuse('文件不能超过50M')
    // Only allow the types above: a file with the type of a web page could run scripts.
    const extension = /\.(\w+)$/.exec(file.name.toLowerCase())?.[1].replace('jpeg', 'jpg')
    const types = Object.keys(extensions)
    // The sent type wins, else the extension decides: "A.JPEG" without a type becomes "jpg", thus
    // image/jpeg. What gets stored is a key of the table.
    const type = types.find((one) => one === file.type) ?? types.find((one) => extensions[one] === extension)
    if (!type) return refuse('只能上传图片或视频')
    const bytes = await file.arrayBuffer()
    // Counted after the last await, so that parallel uploads can't get the same number.
    const name = `${this.files.size + 1}.${extensions[type]}`
    this.files.set(name, { bytes, type })
    return { id: this.files.size, address: `/api/files/uploads/${name}` }
  }

  get(name: string) {
    return this.files.get(name)
  }
}

export const makeUploads = () => new Uploads()
