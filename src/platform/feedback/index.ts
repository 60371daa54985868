export { systemAlert, type AlertOptions } from './alert'
export { hideMask, hideToast, showMask, showToast } from './notice'
export { closePreview, previewImages, type PreviewOptions } from './preview'
