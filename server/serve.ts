import { createHash } from 'node:crypto'
import { existsSync, readdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { extname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip, type CompressCallback } from 'node:zlib'
import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { proxy } from 'hono/proxy'
import { getMimeType } from 'hono/utils/mime'
import { makeServer } from './app'

/** What the build made. */
const dist = fileURLToPath(new URL('../dist', import.meta.url))

type Bytes = Uint8Array<ArrayBuffer>

/** By the names that a browser asks with. */
const packers = {
  br: promisify((content: Buffer, done: CompressCallback) =>
    brotliCompress(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }, done),
  ),
  gzip: promisify<Buffer, Buffer>(gzip),
}
const encodings = ['br', 'gzip'] as const

interface Asset {
  type: string
  etag: string
  cache: string
  plain: Bytes
  /** Packed when first asked for: all files together take many seconds. What does not get smaller is sent as it is. */
  packed(encoding: keyof typeof packers): Promise<Bytes> | undefined
}

const TEXTS = ['.html', '.js', '.css', '.json', '.svg', '.ttf', '.map', '.webmanifest']
const bytes = (buffer: Buffer) => new Uint8Array(buffer)

async function loadAsset(folder: string, address: string): Promise<Asset> {
  const content = await readFile(join(folder, address))
  const isText = TEXTS.includes(extname(address))
  const packed: Partial<Record<keyof typeof packers, Promise<Bytes>>> = {}
  return {
    type: getMimeType(address) ?? 'application/octet-stream',
    etag: `"${createHash('sha1').update(content).digest('base64url')}"`,
    // Built files carry a hash in their name, the others may change under the same one.
    cache: address.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    plain: bytes(content),
    packed: (encoding) =>
      isText ? (packed[encoding] ??= packers[encoding](content).then(bytes)) : undefined,
  }
}

export type PlatformServer = ReturnType<typeof makeServer>

const read = new Map<string, Map<string, Promise<Asset>>>()

/** Read in the background from the first start on; a request waits for its own file only. */
function builtFiles(folder: string): Map<string, Promise<Asset>> {
  const known = read.get(folder)
  if (known) return known
  const files = new Map(
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => `/${relative(folder, join(entry.parentPath, entry.name)).split(sep).join('/')}`)
      .map((address) => [address, loadAsset(folder, address)]),
  )
  read.set(folder, files)
  return files
}

/**
 * Serves the built app, with a stand-in platform server of its own under /api. Port 0: any free one.
 * `folder` can also be the address of a running development server, whose files are then passed on.
 * Only this machine reaches it, unless `hostname` says otherwise.
 */
export async function serveApp(
  port: number,
  folder = process.env.APP_URL || process.env.APP_DIR || dist,
  hostname = '127.0.0.1',
): Promise<{
  port: number
  server: PlatformServer
  /** Packs every file, for whoever measures. */
  pack(): Promise<unknown>
  close(): void
}> {
  const live = folder.startsWith('http://')
  if (!live && !existsSync(join(folder, 'index.html')))
    throw new Error('There is no built app yet: run "npm run build" first.')

  const assets = live ? new Map<string, Promise<Asset>>() : builtFiles(folder)
  const server = makeServer()
  const app = new Hono()
  app.use('/api/*', compress())
  app.mount('/api', server.fetch)
  app.get('*', async ({ req, body }) => {
    // The development server's socket for reloads is not passed on.
    if (req.header('upgrade')) return body(null, 400)
    if (live) return proxy(folder + req.url.slice(new URL(req.url).origin.length), { headers: req.header() })
    // Addresses of pages have no file of their own.
    const found = assets.get(req.path) ?? (extname(req.path) ? undefined : assets.get('/index.html'))
    if (!found) return body(null, 404)
    const { type, etag, cache, plain, packed } = await found
    const headers = { 'content-type': type, 'cache-control': cache, etag, vary: 'accept-encoding' }
    if (req.header('if-none-match') === etag) return body(null, 304, headers)
    const accepted = req.header('accept-encoding') ?? ''
    const encoding = encodings.find((name) => accepted.includes(name))
    const small = encoding && (await packed(encoding))
    return small ? body(small, 200, { ...headers, 'content-encoding': encoding }) : body(plain, 200, headers)
  })

  return new Promise((resolve) => {
    const listener = serve({ fetch: app.fetch, port, hostname }, (address) =>
      resolve({
        port: address.port,
        server,
        pack: () =>
          Promise.all(
            [...assets.values()].map(async (asset) => {
              const { packed } = await asset
              await Promise.all(encodings.map(packed))
            }),
          ),
        close: () => listener.close(),
      }),
    )
  })
}
