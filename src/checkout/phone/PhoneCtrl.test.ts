import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { planOrder } from '../../../testing/plannedOrder'
import { PhoneCtrl } from './PhoneCtrl'

beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

/** Kai orders at Pedal Pantry, which has to call. */
async function open(store = 64) {
  const planned = await planOrder(store)
  const phone = new PhoneCtrl(planned.services, planned.life, planned)
  await settled()
  const saved = () => planned.services.customer.load()?.phone
  return { ...planned, phone, saved }
}

it('saves a number once nobody types any more, though they have left meanwhile', async () => {
  const { backend, life, phone, said, saved } = await open()
  expect([phone.isKnown, phone.country?.flag]).toEqual([true, '🇬🇧'])
  phone.type('77009')
  await passTime(1_500)
  phone.type('7700 900 612')
  expect(phone.isKnown).toBe(false)
  life.end()
  await passTime(2_500)
  expect([saved(), phone.isKnown, said()]).toEqual(['7700900612', true, []])
  expect(backend.requestsTo('/customer/edit')).toHaveLength(1)
})

it('begins in the country of the store where nobody has told theirs, and says when countries can’t be had', async () => {
  const { backend, life, order, said, services, store } = await planOrder(64, {
    callingCode: '',
    countryId: 0,
  })
  await services.customer.change({ callingCode: '', phone: '', phoneCountryCodeId: 0 })
  backend.faults.set('/freedompay/getCountryInformation', { kind: 'refused', status: 500 })
  const phone = new PhoneCtrl(services, life, { order, store })
  await settled()
  expect([said(), phone.country]).toEqual([['Please try again. '], null])
  backend.faults.clear()
  await phone.chooseCountry()
  expect([phone.country?.flag, phone.state.callingCode]).toEqual(['🇬🇧', '44'])
})

it('knows at once what somebody has typed just before they order', async () => {
  const { phone } = await open()
  phone.type('7700900613')
  expect(await phone.settle()).toBe(true)
})

it('knows the new number although the record from before comes after it', async () => {
  const { backend, phone, services } = await open()
  backend.faults.set('/customer/retrieve', { kind: 'answered' })
  const asked = services.customer.retrieve()
  await settled()
  phone.type('7700900616')
  expect(await phone.settle()).toBe(true)
  backend.faults.clear()
  await asked
  expect(phone.isKnown).toBe(true)
})

it('says what is wrong with a number, and asks for none where nobody calls', async () => {
  const { backend, phone, said, saved } = await open()
  phone.type('77')
  expect(await phone.settle()).toBe(false)
  backend.faults.set('/customer/edit', { kind: 'refused', status: 500 })
  phone.type('7700900614')
  expect(await phone.settle()).toBe(false)
  expect(said()).toEqual(['Please enter a valid phone number', expect.stringContaining('error saving')])
  expect(saved()).toBe('7700900611')
  expect((await open(61)).phone.isKnown).toBe(true)
})

it('never gives the number to whoever signs in next', async () => {
  const { backend, phone, services } = await open()
  phone.type('7700900615')
  await services.session.endSession('menu')
  await passTime(3_000)
  expect(backend.requestsTo('/customer/edit')).toEqual([])
})
