import { defineComponent, h, ref, type Component, type SetupContext } from 'vue'
import * as library from 'vue-advanced-cropper'
import 'vue-advanced-cropper/dist/style.css'

interface Size {
  width: number
  height: number
}
export interface CropperInstance {
  getResult(): { canvas?: HTMLCanvasElement; image: Size; visibleArea: Size | null }
}
/** From a pinch or the mouse wheel. The visible area grows by the factor. */
interface ZoomEvent {
  scale: { factor?: number }
}

// Exported by the library, but missing in its types.
const { BackgroundWrapper } = library as unknown as { BackgroundWrapper: Component }

/** The library's cropper with limits for the zoom. At 1 the whole picture just fits. */
export default defineComponent({
  props: {
    src: { type: String, required: true },
    stencilProps: { type: Object, required: true },
    canvas: { type: Object, required: true },
    minScale: { type: Number, required: true },
    maxScale: { type: Number, required: true },
  },
  emits: ['ready', 'error'],
  setup(props, { emit, expose }) {
    const cropper = ref<CropperInstance>()

    function limitZoom(factor: number): number {
      const { image, visibleArea } = cropper.value!.getResult()
      if (!visibleArea) return factor
      const { width, height } = visibleArea
      const scale = Math.max(image.width / width, image.height / height)
      return Math.min(Math.max(factor, scale / props.maxScale), scale / props.minScale)
    }

    /** Replaces the library's component that listens to touches, to limit their zoom. */
    const TouchArea: Component = {
      inheritAttrs: false,
      setup(_: object, { attrs, slots }: SetupContext) {
        function onResize(event: ZoomEvent): void {
          if (event.scale.factor) event.scale.factor = limitZoom(event.scale.factor)
          ;(attrs.onResize as (event: ZoomEvent) => void)(event)
        }
        return () => h(BackgroundWrapper, { ...attrs, onResize }, slots)
      },
    }

    expose({ getResult: () => cropper.value?.getResult() })
    return () =>
      h(library.Cropper, {
        src: props.src,
        stencilProps: props.stencilProps,
        canvas: props.canvas,
        checkOrientation: false,
        // As large as the ratio allows. By default the frame leaves out a tenth at each edge.
        defaultSize: ({ imageSize }: { imageSize: Size }) => imageSize,
        ref: cropper,
        backgroundWrapperComponent: TouchArea,
        // The frame can't leave the picture. Below zoom 1 the picture may be smaller than the area around it.
        imageRestriction: props.minScale < 1 ? 'stencil' : 'fit-area',
        onReady: () => emit('ready'),
        onError: () => emit('error'),
      })
  },
})
