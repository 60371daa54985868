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
/** A pinch or a turn of the wheel: what is in sight grows by the factor. */
interface ZoomEvent {
  scale: { factor?: number }
}

// The library's types leave this one out.
const { BackgroundWrapper } = library as unknown as { BackgroundWrapper: Component }

/** The library's cropper, whose picture zooms between two limits; at 1 the whole of it just fits. */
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

    function limit(factor: number): number {
      const { image, visibleArea } = cropper.value!.getResult()
      if (!visibleArea) return factor
      const { width, height } = visibleArea
      const scale = Math.max(image.width / width, image.height / height)
      return Math.min(Math.max(factor, scale / props.maxScale), scale / props.minScale)
    }

    /** Hears the fingers in place of the library's own surface. */
    const Surface: Component = {
      inheritAttrs: false,
      setup(_: object, { attrs, slots }: SetupContext) {
        function onResize(event: ZoomEvent): void {
          if (event.scale.factor) event.scale.factor = limit(event.scale.factor)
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
        ref: cropper,
        backgroundWrapperComponent: Surface,
        // The frame stays inside the picture; a picture that may get smaller leaves room around it.
        imageRestriction: props.minScale < 1 ? 'stencil' : 'fit-area',
        onReady: () => emit('ready'),
        onError: () => emit('error'),
      })
  },
})
