/** When the browser has drawn what the page shows now: the time for all that can wait a moment. */
export const afterPaint = (): Promise<void> =>
  new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
