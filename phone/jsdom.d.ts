/**
 * Describes jsdom to TypeScript, which rejects constructor options not listed here.
 */
declare module 'jsdom' {
  export class JSDOM {
    constructor(text: string, options: { contentType?: string; url?: string; runScripts?: 'outside-only' })
    readonly window: Window & typeof globalThis
  }
}
