import { expect, test } from 'vitest'
import { startPhone, startSignedIn } from '../../testing/phone'

const asked = ({ backend }: Awaited<ReturnType<typeof startPhone>>, path: string) =>
  backend.requestsTo(path).length

test('the partner is asked for once at a time, and again only by force', async () => {
  const phone = await startSignedIn()
  const { partner } = phone.services
  const first = partner.retrieve()
  await expect(partner.retrieve(true)).rejects.toBe('already loading')
  expect((await first).name).toBe('Wrenfold Kitchens')
  expect((await partner.whenLoaded()).name).toBe('Wrenfold Kitchens')

  phone.backend.site.partner.record.name = 'Wrenfold'
  expect((await partner.retrieve()).name).toBe('Wrenfold Kitchens')
  expect((await partner.retrieve(true)).name).toBe('Wrenfold')
  expect(asked(phone, '/partner/retrieve')).toBe(2)
})

test.each([
  { kind: 'offline' },
  { kind: 'malformed', body: '' },
  { kind: 'malformed', body: 'null' },
] as const)('after $kind "$body" the next call asks for the partner again', async (fault) => {
  const phone = await startPhone()
  const { partner } = phone.services
  phone.backend.faults.set('/partner/retrieve', fault)
  await expect(partner.retrieve()).rejects.toBeDefined()
  expect(partner.load()).toBeNull()
  phone.backend.faults.clear()
  expect(await partner.retrieve()).toBe(partner.load())
})

test('countries carry their flag once', async () => {
  const phone = await startPhone()
  await phone.services.partner.retrieveCountries()
  const countries = await phone.services.partner.retrieveCountries()
  expect(countries[0]).toEqual({ id: 17, name: '🇬🇧 United Kingdom' })
  expect(asked(phone, '/partner/getCountries')).toBe(1)
})

test('the links of a country leave with the customer', async () => {
  const phone = await startSignedIn()
  const { partner, session } = phone.services
  await partner.countryInformation()
  await session.endSession('menu')
  phone.backend.site.partner.countryInformation = { privacyUrlEn: 'https://wrenfold.example/de/privacy' }
  expect(await partner.countryInformation()).toEqual({ privacyUrlEn: 'https://wrenfold.example/de/privacy' })
})
