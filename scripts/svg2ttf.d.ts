/**
 * Gives TypeScript the types of the `svg2ttf` package: SVG font text in, bytes out.
 */
declare module 'svg2ttf' {
  export default function svg2ttf(
    font: string,
    options?: { ts?: number; version?: string; description?: string; url?: string },
  ): { buffer: Uint8Array }
}
