import { generateKeyPairSync } from 'node:crypto'
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { packPages } from '../../../phone/pagesPackage'
import { readPagesPackage, RefusedPackage } from './pagesPackage'
import { applyPagesUpdate } from './pagesUpdate'
import { appVersion } from './appVersion'

const makeKeys = () => {
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
  return {
    publicText: publicKey.export({ type: 'spki', format: 'der' }).toString('base64'),
    privateText: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
  }
}

const folder = mkdtempSync(join(tmpdir(), 'pages-'))
mkdirSync(join(folder, 'assets'))
writeFileSync(join(folder, 'index.html'), '<p>货源</p>\n')
writeFileSync(join(folder, 'assets', 'a.bin'), Buffer.from([0, 10, 255]))

const keys = makeKeys()
const about = { app: 'com.example.market', version: '2.8.9', code: '203' }
const bytes = (): Uint8Array<ArrayBuffer> => new Uint8Array(packPages(folder, about, keys.privateText))

it('unpacks the files of a signed package unchanged', async () => {
  const { files, ...rest } = await readPagesPackage(bytes(), keys.publicText)
  expect(rest).toEqual(about)
  expect(files.map(({ path, content }) => [path, Buffer.from(content).toString('hex')])).toEqual([
    ['assets/a.bin', '000aff'],
    ['index.html', Buffer.from('<p>货源</p>\n').toString('hex')],
  ])
})

it('refuses a package that was not signed with the private key', async () => {
  const changed = bytes()
  changed[changed.length - 2] ^= 1
  const cut = bytes().slice(0, -1)
  const unsigned = bytes().slice(bytes().indexOf(10))
  for (const [content, key] of [
    [changed, keys.publicText],
    [cut, keys.publicText],
    [unsigned, keys.publicText],
    [new Uint8Array(), keys.publicText],
    [bytes(), makeKeys().publicText],
    [bytes(), ''],
  ] as const)
    await expect(readPagesPackage(content, key)).rejects.toThrow('更新包签名无效')
})

it('reports the version of an update that a browser has accepted', async () => {
  const path = `data:application/octet-stream;base64,${Buffer.from(bytes()).toString('base64')}`
  const before = await appVersion()
  await expect(applyPagesUpdate({ path, code: '204', publicKey: keys.publicText })).rejects.toThrow(
    RefusedPackage,
  )
  expect(await appVersion()).toEqual(before)
  await applyPagesUpdate({ path, code: about.code, publicKey: keys.publicText })
  expect(await appVersion()).toEqual({ name: about.version, code: about.code })
})
