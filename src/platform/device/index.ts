export * from './album'
export * from './chooser'
export { fileToBase64 } from './files'
export * from './outside'
export * from './pages-update'
export * from './payment'
export * from './permissions'
export * from './pictures'
export * from './place'
export { secrets } from './secrets'
export * from './share'
export { storage } from './storage'
export * from './system'
export {
  httpDownload,
  httpRequest,
  httpUpload,
  TransportError,
  type HttpReply,
  type TransportReason,
} from './transport'
