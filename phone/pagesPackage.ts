/** Creates the signed package by which installed apps replace their pages (see src/platform/device/pagesPackage.ts). */
import { createPrivateKey, sign } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

const listFiles = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) =>
      join(entry.parentPath, entry.name)
        .slice(folder.length + 1)
        .replaceAll('\\', '/'),
    )
    .sort()

/** `key` is the private key (PEM) for the public key in the app's settings. */
export const packPages = (
  folder: string,
  about: { app: string; version: string; code: string },
  key: string,
): Buffer => {
  const files = listFiles(folder).map((path) => ({ path, content: readFileSync(join(folder, path)) }))
  const head = { ...about, files: files.map(({ path, content }) => ({ path, size: content.length })) }
  const content = Buffer.concat([
    Buffer.from(`${JSON.stringify(head)}\n`),
    ...files.map((file) => file.content),
  ])
  const signature = sign('sha256', content, { key: createPrivateKey(key), dsaEncoding: 'ieee-p1363' })
  return Buffer.concat([Buffer.from(`${signature.toString('base64')}\n`), content])
}
