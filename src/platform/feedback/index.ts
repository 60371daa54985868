export { systemAlert, type AlertOptions } from './alert'
export { hideToast, showToast } from './toastAndMask'
export { closePreview, previewImages, type PreviewOptions } from './preview'
