import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Capacitor } from '@capacitor/core'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { httpDownload } from './download'
import { whenHostIsFree } from './queue'
import { httpRequest } from './transport'
import { formBody, httpUpload } from './upload'

// Node.js has none.
vi.stubGlobal('window', new EventTarget())

type Handler = (request: IncomingMessage, response: ServerResponse) => void
let handle: Handler
let address = ''

const server = createServer((request, response) => handle(request, response))
beforeEach(async () => {
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening))
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterEach(() => {
  server.closeAllConnections()
  return new Promise((closed) => server.close(closed))
})

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const read = async (request: IncomingMessage): Promise<string> => {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  return Buffer.concat(parts).toString()
}

it('resolves with status, headers and body, whatever the status', async () => {
  handle = async (request, response) => {
    response.writeHead(418, { 'X-Kind': 'tea' })
    response.end(`${request.method} ${request.headers.token} ${await read(request)}`)
  }
  const reply = await httpRequest({
    url: `${address}/a`,
    method: 'POST',
    headers: { token: 't' },
    body: '{"a":1}',
  })
  expect([reply.status, reply.headers['x-kind'], reply.body]).toEqual([418, 'tea', 'POST t {"a":1}'])
})

it('runs six requests at a time, and the time-out starts only when a request is sent', async () => {
  let running = 0
  let most = 0
  handle = async (_, response) => {
    most = Math.max(most, ++running)
    await wait(400)
    running -= 1
    response.end()
  }
  // The three rounds take 1200 ms, but each request only 400 ms.
  const requests = Array.from({ length: 15 }, () => httpRequest({ url: address, timeout: 1000 }))
  expect((await Promise.all(requests)).every(({ status }) => status === 200)).toBe(true)
  expect(most).toBe(6)
})

it('runs fifteen requests at a time on a phone', () => {
  const isPhone = vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  const transfer = vi.fn(() => new Promise(() => {}))
  for (let count = 0; count < 20; count++) void whenHostIsFree('http://phone.localhost', transfer)
  isPhone.mockRestore()
  expect(transfer).toHaveBeenCalledTimes(15)
})

it('tells apart a time-out, a missing connection and an invalid address', async () => {
  handle = () => {}
  await expect(httpRequest({ url: address, timeout: 50 })).rejects.toMatchObject({ reason: 'timeout' })
  await expect(httpRequest({ url: 'http://127.0.0.1:1' })).rejects.toMatchObject({ reason: 'network' })
  await expect(httpRequest({ url: 'http://' })).rejects.toMatchObject({ reason: 'other' })
})

it('uploads the file with its fields', async () => {
  handle = async (request, response) => {
    const type = String(request.headers['content-type'])
    const form = await new Response(await read(request), { headers: { 'content-type': type } }).formData()
    const file = form.get('image') as File
    response.end(JSON.stringify([form.get('type'), form.has('none'), file.type, await file.text()]))
  }
  const filePath = URL.createObjectURL(new Blob(['picture'], { type: 'image/png' }))
  const headers = { 'Content-Type': 'application/json' }
  const reply = await httpUpload({
    url: address,
    filePath,
    name: 'image',
    fields: { type: 'pic', none: null },
    headers,
  })
  expect(JSON.parse(reply.body)).toEqual(['pic', false, 'image/png', 'picture'])
})

it('gives a larger file more time', async () => {
  handle = async (request, response) => {
    await read(request)
    await wait(300)
    response.end()
  }
  const upload = (size: number) =>
    httpUpload({
      url: address,
      filePath: URL.createObjectURL(new Blob([new Uint8Array(size)])),
      name: 'image',
      timeout: 100,
    })
  await expect(upload(10)).rejects.toMatchObject({ reason: 'timeout' })
  expect((await upload(10_000)).status).toBe(200)
})

it('ends all uploads when the phone loses its network, and makes room for the next ones', async () => {
  const filePath = URL.createObjectURL(new Blob(['picture']))
  const upload = () => httpUpload({ url: address, filePath, name: 'image' })
  let arrived = 0
  handle = () => {
    arrived += 1
    if (arrived === 6) window.dispatchEvent(new Event('offline'))
  }
  const lost = await Promise.allSettled(Array.from({ length: 6 }, upload))
  expect(lost).toMatchObject(Array(6).fill({ reason: { reason: 'network' } }))

  handle = (_, response) => response.end()
  expect((await upload()).status).toBe(200)
})

it('builds the body of a large form so that a server can read it', async () => {
  const content = new Blob([new Uint8Array([13, 10, 45, 45, 0, 255])])
  const file = { key: 'file_upload', content, type: 'video/mp4', name: 'image.mp4' }
  const body = formBody(
    {
      fields: [
        { key: 'thumb_size', value: '400' },
        { key: '名', value: '值' },
      ],
      file,
    },
    'edge',
  )
  const type = 'multipart/form-data; boundary=edge'
  const form = await new Response(body, { headers: { 'content-type': type } }).formData()
  const read = form.get('file_upload') as File
  expect([form.get('thumb_size'), form.get('名'), read.name, read.type]).toEqual([
    '400',
    '值',
    'image.mp4',
    'video/mp4',
  ])
  expect(Buffer.from(await read.arrayBuffer()).toString('hex')).toBe('0d0a2d2d00ff')
})

it('goes on downloading as long as data arrive', async () => {
  handle = async (_, response) => {
    response.writeHead(200, { 'Content-Length': 40 })
    for (let part = 0; part < 4; part += 1) {
      response.write('x'.repeat(10))
      await wait(60)
    }
    response.end()
  }
  const progress: number[] = []
  const file = await httpDownload({
    url: address,
    stallTimeout: 150,
    onProgress: (percent) => progress.push(percent),
  })
  expect(file.status).toBe(200)
  expect((await (await fetch(file.path)).blob()).size).toBe(40)
  expect([progress, progress.at(-1)]).toEqual([[...progress].sort((a, b) => a - b), 100])
})

it('ends a download that stalls, and reports an HTTP error by its status', async () => {
  handle = (_, response) => {
    response.writeHead(200, { 'Content-Length': 40 })
    response.write('x')
  }
  await expect(httpDownload({ url: address, stallTimeout: 100 })).rejects.toMatchObject({ reason: 'timeout' })
  handle = (_, response) => void response.writeHead(404).end('nothing here')
  expect(await httpDownload({ url: address })).toEqual({ path: '', status: 404 })
})
