import 'vue'

/** What works in templates though Vue's types don't know it. */
declare module 'vue' {
  interface ComponentCustomProps {
    /** `v-model.number` and `.trim`, which Vue applies for every component. */
    modelModifiers?: { number?: boolean; trim?: boolean }
  }
  interface HTMLAttributes {
    [name: `data-${string}`]: unknown
  }
  interface VideoHTMLAttributes {
    /** Old iOS web views know no `playsinline`. */
    'webkit-playsinline'?: boolean
  }
}
