/**
 * The second line of a package, which replaces the app's pages without a new installation. The first line is the
 * signature of all that follows (ECDSA P-256 with SHA-256, as Base64), the second one is this record as JSON, and then
 * come the files, one after the other. `npm run phone -- --pages KEY` makes such a package.
 */
export interface PagesHead {
  /** Package name of the app that the pages belong to. */
  app: string
  version: string
  code: string
  files: { path: string; size: number }[]
}

export interface PagesPackage extends Omit<PagesHead, 'files'> {
  files: { path: string; content: Uint8Array<ArrayBuffer> }[]
}

/** The app must not use the package. */
export class RefusedPackage extends Error {}

const ALGORITHM = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
const LINE_END = 10

const fromBase64 = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(text), (character) => character.charCodeAt(0))

const isSigned = async (
  content: Uint8Array<ArrayBuffer>,
  signature: string,
  publicKey: string,
): Promise<boolean> => {
  try {
    const key = await crypto.subtle.importKey('spki', fromBase64(publicKey), ALGORITHM, false, ['verify'])
    return await crypto.subtle.verify(ALGORITHM, key, fromBase64(signature), content)
  } catch {
    return false // the settings have no key, or the signature is malformed
  }
}

const isInside = (path: string): boolean => !/^[/\\]|\\|(^|\/)\.\.(\/|$)|^$/.test(path)

/** Unpacks a package. Rejects if its content isn't signed with the private key of `publicKey`. */
export const readPagesPackage = async (
  bytes: Uint8Array<ArrayBuffer>,
  publicKey: string,
): Promise<PagesPackage> => {
  const start = bytes.indexOf(LINE_END) + 1
  const signed = bytes.subarray(start)
  const signature = new TextDecoder().decode(bytes.subarray(0, Math.max(0, start - 1)))
  if (!start || !(await isSigned(signed, signature, publicKey))) throw new RefusedPackage('更新包签名无效')

  let place = signed.indexOf(LINE_END) + 1
  const head = JSON.parse(new TextDecoder().decode(signed.subarray(0, place))) as PagesHead
  const files = head.files.map(({ path, size }) => {
    if (!isInside(path)) throw new RefusedPackage('更新包内容有误')
    const content = signed.subarray(place, (place += size))
    return { path, content }
  })
  if (place !== signed.length) throw new RefusedPackage('更新包内容有误')
  return { ...head, files }
}
