export interface CropResult {
  /** The cropped picture as a local file. */
  path: string
  /** In bytes. */
  size: number
  /** Only when it was asked for. */
  base64?: string
}
