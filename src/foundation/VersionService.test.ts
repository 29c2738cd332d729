import { expect, test, vi } from 'vitest'
import { settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'

test('what was said of an older build is not held against its update', async () => {
  const { backend, services } = await startSignedIn()
  backend.site.versions.oldest = '3.0.0'
  expect((await services.versions.checkMinVersion())?.latest).toBe(false)
  expect(backend.requests.at(-1)?.url).toMatch(/\/version$/)

  await settled()
  backend.faults.set('*', { kind: 'offline' })
  expect((await services.versions.checkMinVersion())?.latest).toBe(false)
  vi.spyOn(services.build, 'getBuild').mockReturnValue('3.0.0.0')
  expect(await services.versions.checkMinVersion()).toBeNull()
})
