export interface CropResult {
  /** Path of the cropped picture, a local file. */
  path: string
  /** In bytes. */
  size: number
  /** Only if the cropper has the property `isBase64`. */
  base64?: string
}
