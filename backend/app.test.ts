import { afterEach, describe, expect, test, vi } from 'vitest'
import { createBackend, type Backend } from './app'
import type { Fault } from './faults'
import { pictures, scenes } from './site/pictures'

const maya = { 'X-Auth-Token': 'session-of-maya' }

function ask(backend: Backend, path: string, init: RequestInit = { headers: maya }) {
  return backend.fetch(`https://site.test${path}`, init)
}

const post = (record: object, headers: Record<string, string> = maya): RequestInit => ({
  method: 'POST',
  headers,
  body: JSON.stringify(record),
})

afterEach(() => vi.useRealTimers())

test('only what is registered answers, and an unknown path is on record', async () => {
  const backend = createBackend()
  const reply = await ask(backend, '/customer/nonsense?id=1')
  expect(reply.status).toBe(404)
  expect(backend.unknownRequests).toEqual(['GET /customer/nonsense'])
})

test('a session is valid until its customer signs out, and each backend starts afresh', async () => {
  const backend = createBackend()
  expect(await (await ask(backend, '/customer/validate')).json()).toEqual({
    valid: true,
    userId: 101,
    username: 'maya@harbour.example',
  })
  await ask(backend, '/api/logout', post({}))
  expect(await (await ask(backend, '/customer/validate')).json()).toEqual({ valid: false })
  expect((await ask(backend, '/customer/retrieve')).status).toBe(401)
  expect((await ask(createBackend(), '/customer/retrieve')).status).toBe(200)
})

test('every picture of the site is in the picture package', async () => {
  const backend = createBackend()
  for (const name of [...Object.keys(pictures), ...Object.keys(scenes)])
    expect((await ask(backend, `/images/stores/${name}.webp`)).status, name).toBe(200)
})

describe('faults', () => {
  test.each<[Fault, number, string]>([
    [{ kind: 'refused', status: 503, body: { message: 'Closed' } }, 503, '{"message":"Closed"}'],
    [{ kind: 'malformed', body: '<html>' }, 200, '<html>'],
  ])('%o', async (fault, status, text) => {
    const backend = createBackend()
    backend.faults.set('/customer/retrieve', fault)
    const reply = await ask(backend, '/customer/retrieve')
    expect([reply.status, await reply.text()]).toEqual([status, text])
    expect((await ask(backend, '/customer/validate')).status).toBe(200)
  })

  test('out of reach for every path, until it is cleared', async () => {
    const backend = createBackend()
    backend.faults.set('*', { kind: 'offline' })
    await expect(ask(backend, '/version')).rejects.toThrow(TypeError)
    backend.faults.clear()
    expect((await ask(backend, '/version')).status).toBe(200)
  })

  test('silent until the caller gives up; late by its time', async () => {
    vi.useFakeTimers()
    const backend = createBackend()
    backend.faults.set('/version', { kind: 'silent' })
    const patience = new AbortController()
    const given = ask(backend, '/version', { signal: patience.signal })
    patience.abort()
    await expect(given).rejects.toThrow('abort')

    backend.faults.set('/version', { kind: 'late', milliseconds: 5000 })
    const answered = vi.fn()
    const late = ask(backend, '/version').then(answered)
    await vi.advanceTimersByTimeAsync(4999)
    expect(answered).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    await late
    expect(answered).toHaveBeenCalledOnce()
  })
})
