import { beforeEach, expect, test, vi } from 'vitest'
import { startPhone } from '../../testing/phone'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

test('errors go to the action log until the partner names a reporting service', async () => {
  const { backend, errors, services } = await startPhone()
  const { errorReports, partner } = services
  errorReports.report(new Error('No such dish'))
  errorReports.report(new Error('No such dish'))
  errorReports.report('a text that somebody threw')
  const recorded = () => backend.site.actions.filter((action) => 'isError' in action && action.isError)
  await vi.waitFor(() => expect(recorded()).toHaveLength(4))
  expect(recorded()).toContainEqual(
    expect.objectContaining({ actionData: expect.objectContaining({ message: 'No such dish' }) }),
  )

  Object.assign(backend.site.partner.record, { atatusApiKey: 'a-key' })
  await partner.retrieve()
  await partner.retrieve(true)
  expect(errors.started).toEqual([{ apiKey: 'a-key', version: '2.35.20.0' }])
  errorReports.report(new Error('No such outlet'))
  await services.storage.setLocalToken('session-of-maya')
  const maya = await services.customer.retrieve()
  errorReports.report(new Error('No such table'))
  services.customer.clear()
  errorReports.report(new Error('No such person'))
  expect(errors.reported).toEqual([
    { message: 'No such outlet', user: '' },
    { message: 'No such table', user: maya?.email },
    { message: 'No such person', user: '' },
  ])
})

test('a reporting service that cannot be had leaves the action log, and is tried again', async () => {
  const { errors, services } = await startPhone()
  const start = vi.spyOn(errors, 'start').mockRejectedValueOnce(new Error('No network'))
  await services.errorReports.install('a-key')
  services.errorReports.report(new Error('No such dish'))
  expect(errors.reported).toEqual([])
  await services.errorReports.install('a-key')
  expect(start).toHaveBeenCalledTimes(2)
})
