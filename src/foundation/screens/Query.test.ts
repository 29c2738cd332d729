import { expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startFoundation } from '../../../testing/foundation'
import { Lifetime } from './Lifetime'
import { Query } from './Query'

test('what nobody has answered is asked for again when people come back, and what is there isn’t', async () => {
  const { lifecycle, services } = startFoundation(async () => new Response())
  const question = vi.fn<() => Promise<string>>().mockRejectedValueOnce(new Error('Nobody answers'))
  const query = new Query(services, new Lifetime(), question.mockResolvedValue('here'))
  await settled()
  expect([query.answer, query.trouble]).toEqual([null, expect.any(String)])
  lifecycle.resume()
  await settled()
  lifecycle.resume()
  expect([query.answer, query.trouble, question.mock.calls.length]).toEqual(['here', null, 2])
})
