/*
 * Runs the sign-on service of a signed-in phone against a simulated backend. The tests look at the
 * returned values and at the requests the backend received, because the number of requests shows
 * what was remembered and their headers show what was disclosed.
 */
import { expect, it } from 'vitest'
import { startSignedIn } from '../../testing/phone'

it('keeps the companies of a site once it has heard of them', async () => {
  const { services, backend } = await startSignedIn()
  const { sso } = services
  const asked = () => backend.requestsTo('/sso/getBuildingSso').length
  expect([await sso.getBuildingSso(-1), await sso.getBuildingSso(null), asked()]).toEqual([[], [], 0])

  backend.faults.set('/sso/getBuildingSso', { kind: 'refused', status: 200, body: {} })
  expect(await sso.getBuildingSso(1)).toEqual([])
  backend.faults.clear()
  expect(await sso.getBuildingSso(1)).toMatchObject([{ domain: '@harbourhouse.example' }])
  await services.session.endSession('menu')
  expect(await sso.getBuildingSso(1)).toHaveLength(1)
  // Only the refused request and the one after it were sent. A reply without `providers` stores
  // nothing, so the second call asks again; the third is answered from memory, even after the
  // sign-out.
  expect(asked()).toBe(2)
})

it('asks for the terms until they are accepted', async () => {
  const { services, backend } = await startSignedIn()
  backend.site.accounts[0]!.termsAccepted = false
  expect(await services.sso.hasNotAcceptedTAC()).toEqual({ success: true })
  await services.sso.acceptTAC(true, false, 17)
  expect(await services.sso.hasNotAcceptedTAC()).toEqual({ success: false })
})

it('reads one cloud document without telling the store whose phone it is', async () => {
  const { services, backend } = await startSignedIn()
  await backend.cloud.set('ssoTokens/7', { paymentKeyData: 'paid', tries: 2 })
  // The REST interface wraps each value in its type and gives integers as text, so 2 comes back as
  // '2'.
  expect(await services.sso.fetchFirestoreDocData('ssoTokens', '7')).toMatchObject({
    fields: { paymentKeyData: { stringValue: 'paid' }, tries: { integerValue: '2' } },
  })
  expect(backend.requests.at(-1)!.headers.get('X-Auth-Token')).toBeNull()
  await expect(services.sso.fetchFirestoreDocData('ssoTokens', '8')).rejects.toMatchObject({
    error: { code: 404 },
  })
})
