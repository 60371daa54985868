/** Browser functions that a trusted web page may use in its frame. For camera and microphone the browser asks the user. */
const ACCESSES = 'camera; microphone; clipboard-write'

let isTrusted = (_page: URL): boolean => false

/** Sets, at the start of the app, which web pages may use the camera, the microphone and the clipboard. */
export const trustWebPages = (test: (page: URL) => boolean): void => void (isTrusted = test)

/** The `allow` attribute of the frame for this address. */
export const accessesOf = (address: string): string | undefined =>
  isTrusted(new URL(address)) ? ACCESSES : undefined
