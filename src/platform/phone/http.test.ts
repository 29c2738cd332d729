/*
 * Checks that `phoneHttp` gives callers the reply that `browserHttp` would give, and that a
 * request without a usable answer ends with status 0. Each body goes once through `readByPhone`
 * into the mocked plugin and once straight to the browser's side, and both results must be equal.
 */
import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { readByPhone } from '../../../testing/phoneReading'
import { browserHttp } from '../browser/http'
import { phoneHttp } from './http'

vi.mock('@capacitor/core', () => ({
  Capacitor: { getPlatform: vi.fn() },
  CapacitorHttp: { request: vi.fn() },
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const json = 'application/json; charset=utf-8'

describe.each(['android', 'ios'] as const)('%s', (phone) => {
  it.each([
    ['a record', json, '{"id":7,"name":"Käse","empty":null}'],
    ['a list', json, '[1,2.5,"3"]'],
    ['a text', json, '"Say \\"ja\\"\\nto Käse"'],
    ['a text that holds a record', json, '"{\\"id\\":7}"'],
    ['a text of digits', json, '"007"'],
    ['a number', json, '417'],
    ['yes', json, 'true'],
    ['nothing', json, 'null'],
    ['no reply at all', json, ''],
    ['a page', 'text/html', '<p>"Agree"</p>'],
    ['digits', 'text/plain', '007'],
  ])('hands on %s as a browser does', async (_what, type, body) => {
    // An empty body gives a length of '0', by which `textOf` knows that there was no text.
    const headers = {
      'Content-Type': type,
      'Content-Length': String(body.length),
      Date: new Date(0).toUTCString(),
    }
    // Made anew for each side, since the body of a response can be read only once.
    const respond = () => new Response(body, { status: 201, headers })
    vi.mocked(Capacitor).getPlatform.mockReturnValue(phone)
    vi.mocked(CapacitorHttp).request.mockImplementation(() => readByPhone(phone, respond()))
    const request = { method: 'GET', url: 'https://site.test/' } as const
    expect(await phoneHttp().send(request)).toEqual(await browserHttp(async () => respond()).send(request))
  })
})

it('a phone that never answers, or answers nonsense, counts as no answer', async () => {
  const ask = vi.mocked(CapacitorHttp).request.mockReturnValue(new Promise(() => {}))
  const http = phoneHttp()
  const answered = vi.fn()
  const question = http.send({ method: 'GET', url: '/menu' })
  // Given up after 5 times its timeout: still open at 4999 ms, over at 5000.
  const order = http.send({ method: 'POST', url: '/order', body: '{}', timeout: 1000 })
  void order.then(answered)
  // Ends the GET alone. The POST isn't among the questions, and goes on waiting.
  http.giveUpQuestions()
  expect(await question).toEqual({ status: 0, text: '' })
  await vi.advanceTimersByTimeAsync(4999)
  expect(answered).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(await order).toEqual({ status: 0, text: '' })

  // Reading the headers of `undefined` throws inside `ask`, and `send` turns that into status 0
  // too.
  ask.mockResolvedValue(undefined as never)
  expect(await http.send({ method: 'GET', url: '/menu' })).toEqual({ status: 0, text: '' })
})
