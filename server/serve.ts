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

/** The output of `npm run build`. */
const dist = fileURLToPath(new URL('../dist', import.meta.url))

type Bytes = Uint8Array<ArrayBuffer>

/** By the name in `accept-encoding`. */
const compressors = {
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
  /** Compresses at first use, since all files at once take many seconds. `undefined` for pictures and the like. */
  compressed(encoding: keyof typeof compressors): Promise<Bytes> | undefined
}

const TEXTS = ['.html', '.js', '.css', '.json', '.svg', '.ttf', '.map', '.webmanifest']
const bytes = (buffer: Buffer) => new Uint8Array(buffer)

async function loadAsset(folder: string, address: string): Promise<Asset> {
  const content = await readFile(join(folder, address))
  const isText = TEXTS.includes(extname(address))
  const cache: Partial<Record<keyof typeof compressors, Promise<Bytes>>> = {}
  return {
    type: getMimeType(address) ?? 'application/octet-stream',
    etag: `"${createHash('sha1').update(content).digest('base64url')}"`,
    // Files in assets/ have a hash in their name; the others keep their name when they change.
    cache: address.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    plain: bytes(content),
    compressed: (encoding) =>
      isText ? (cache[encoding] ??= compressors[encoding](content).then(bytes)) : undefined,
  }
}

export type PlatformServer = ReturnType<typeof makeServer>

const loadedFolders = new Map<string, Map<string, Promise<Asset>>>()

/** All files of a folder by their path. They load in the background; a request waits for its own file only. */
function builtFiles(folder: string): Map<string, Promise<Asset>> {
  const known = loadedFolders.get(folder)
  if (known) return known
  const files = new Map(
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => `/${relative(folder, join(entry.parentPath, entry.name)).split(sep).join('/')}`)
      .map((address) => [address, loadAsset(folder, address)]),
  )
  loadedFolders.set(folder, files)
  return files
}

/**
 * Serves the built app, with a new stand-in platform server under /api. Port 0 takes any free one.
 * `folder` can also be the address of a running development server, to which requests for files are forwarded.
 * By default only this machine can connect.
 */
export async function serveApp(
  port: number,
  folder = process.env.APP_URL || process.env.APP_DIR || dist,
  hostname = '127.0.0.1',
): Promise<{
  port: number
  server: PlatformServer
  /** Compresses all files ahead, so that it doesn't disturb a measurement. */
  compressAll(): Promise<unknown>
  close(): void
}> {
  const isDevServer = folder.startsWith('http://')
  if (!isDevServer && !existsSync(join(folder, 'index.html')))
    throw new Error('There is no built app yet: run "npm run build" first.')

  const assets = isDevServer ? new Map<string, Promise<Asset>>() : builtFiles(folder)
  const server = makeServer()
  const app = new Hono()
  app.use('/api/*', compress())
  app.mount('/api', server.fetch)
  app.get('*', async ({ req, body }) => {
    // The WebSocket for hot reloads is not forwarded.
    if (req.header('upgrade')) return body(null, 400)
    if (isDevServer)
      return proxy(folder + req.url.slice(new URL(req.url).origin.length), { headers: req.header() })
    // A path without a file extension is a page of the app.
    const found = assets.get(req.path) ?? (extname(req.path) ? undefined : assets.get('/index.html'))
    if (!found) return body(null, 404)
    const { type, etag, cache, plain, compressed } = await found
    const headers = { 'content-type': type, 'cache-control': cache, etag, vary: 'accept-encoding' }
    if (req.header('if-none-match') === etag) return body(null, 304, headers)
    const accepted = req.header('accept-encoding') ?? ''
    const encoding = encodings.find((name) => accepted.includes(name))
    const small = encoding && (await compressed(encoding))
    return small ? body(small, 200, { ...headers, 'content-encoding': encoding }) : body(plain, 200, headers)
  })

  return new Promise((resolve) => {
    const listener = serve({ fetch: app.fetch, port, hostname }, (address) =>
      resolve({
        port: address.port,
        server,
        compressAll: () =>
          Promise.all(
            [...assets.values()].map(async (asset) => {
              const { compressed } = await asset
              await Promise.all(encodings.map(compressed))
            }),
          ),
        close: () => listener.close(),
      }),
    )
  })
}
