export { systemAlert, type AlertOptions } from './alert'
export { hideToast, showToast } from './notice'
export { closePreview, previewImages, type PreviewOptions } from './preview'
