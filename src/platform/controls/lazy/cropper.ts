import 'vue-advanced-cropper/dist/style.css'

export { Cropper as default } from 'vue-advanced-cropper'
