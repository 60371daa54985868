/** Pictures and videos on their way to a shop. */
import type { Id } from '../../records/common'
import { post, transfer, upload as sendFile } from '../calls'

export const files = {
  uploadImageToTemp: (filePath: string) =>
    sendFile<{ image_url: string }>('saveTmpImg', filePath, 'file_upload', { formData: { thumb_size: 400 } }),
  uploadVideoToTemp: (filePath: string) =>
    sendFile('saveTmpImg', filePath, 'file_upload', { fileType: 'video' }),
  createImageFolderToPlatform: (params: object) => post<{ id: Id }>('pt/upGoods/createFolder', params),
  getImageSpaceToPlatform: (params: object) => post('/pt/upGoods/getPictureSpace', params),
  /** Some platforms answer `url`, the others `image_url`. */
  uploadImageToPlatform: (params: object) =>
    transfer.post<{ image_url?: string; url?: string }>('upPtImg', params),
  uploadVideoToPlatform: (params: object) =>
    transfer.post<{ url?: string; id?: Id; material_id?: Id }>('upPtVideo', params),
  uploadWaterImage: (filePath: string) =>
    sendFile<{ img_path: string }>('saveWaterImage', filePath, 'file_upload'),
}
