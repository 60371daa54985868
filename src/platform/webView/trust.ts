/** What a web page in a browser's frame may ask the user for. Copying needs no question. */
const ACCESSES = 'camera; microphone; clipboard-write'

let isTrusted = (_page: URL): boolean => false

/** Hands in, at the start of the app, which web pages may use the camera, the microphone and the clipboard. */
export const trustWebPages = (test: (page: URL) => boolean): void => void (isTrusted = test)

/** The frame's `allow` for this whole web address. */
export const accessesOf = (address: string): string | undefined =>
  isTrusted(new URL(address)) ? ACCESSES : undefined
