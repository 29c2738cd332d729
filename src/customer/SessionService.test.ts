import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../testing/clock'
import { startPhone, startSignedIn } from '../../testing/phone'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'

type Phone = Awaited<ReturnType<typeof startPhone>>

/** Traces of an account that are left on the phone. */
function traces({ services, disk }: Phone) {
  const { addresses, allowances, customer, defaultPayment, favouriteItems, menuFilters } = services
  const { recentNotifications, reservations } = services
  const owners = [addresses, allowances, customer, defaultPayment, favouriteItems, menuFilters]
  return JSON.stringify([
    [...owners, recentNotifications, reservations].map(({ state }) => state),
    [...disk.values.keys()],
  ])
}

async function useEverything({ services }: Phone) {
  const { addresses, allowances, credit, customer, defaultPayment, favouriteItems } = services
  const { menuFilters, recentNotifications } = services
  customer.setUser(101, 'maya@harbour.example')
  await favouriteItems.updateMenuItemFavourite(7)
  await menuFilters.save({ dietary: ['3'] })
  await recentNotifications.retrieveRecentNotifications()
  await defaultPayment.updateDefaultPayment('applePay')
  await credit.getCreditAmount()
  await services.storage.setCustomData('savedCartObjects', ['a salad'])
  addresses.state.addressSearchedByUser = {
    description: 'Quay 1',
    addressLineOne: '',
    addressLineTwo: '',
    postcode: '',
  }
  allowances.state.byBuilding = { 1: [] }
}

test('after a sign-out nothing of the customer is left on the phone', async () => {
  const phone = await startSignedIn()
  const fresh = traces(await startPhone())
  await useEverything(phone)
  expect(traces(phone)).not.toBe(fresh)

  await phone.services.session.endSession('menu')
  expect(traces(phone)).toBe(fresh)
  expect(phone.disk.values.size).toBe(0)
  expect(phone.services.navigation.trail.map(({ name }) => name)).toEqual(['app.building-check-in-guest'])
  expect(phone.backend.site.sessions.of(101)).toEqual([])
  expect(phone.backend.site.actions).toContainEqual(
    expect.objectContaining({ actionTitle: 'customer logged out', actionData: { page: 'Menu' } }),
  )
})

test('whoever signs out is known as before or not at all, at whatever moment the phone dies', async () => {
  const phone = await startSignedIn()
  await useEverything(phone)
  await settled()
  const writes = (['set', 'remove', 'clear'] as const).map((write) => vi.spyOn(phone.disk, write))
  await phone.services.session.endSession('menu')
  await settled()
  expect(phone.disk.values.size).toBe(0)
  expect(writes.flatMap(({ mock }) => mock.calls)).toHaveLength(1)
})

test('the session ends here even when the backend never answers', async () => {
  const phone = await startSignedIn()
  phone.backend.faults.set('/api/logout', { kind: 'silent' })
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const ended = phone.services.session.endSession('profile')
  expect(phone.services.session.endSession('profile')).toBe(ended)
  await passTime(5_000)
  await ended
  expect(phone.services.customer.load()).toBeNull()
  expect(await phone.services.storage.localTokenExists()).toBe(false)
})

test('a new session replaces the old one with all that it had stored', async () => {
  const phone = await startSignedIn()
  const { customer, navigation, session, storage } = phone.services
  await useEverything(phone)
  const before = navigation.current
  phone.backend.faults.set('/customer/creditAmount', { kind: 'late', milliseconds: 2_000 })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const late = expect(phone.services.credit.getCreditAmount()).rejects.toThrow('account changed')

  expect(await session.completeSignIn('session-of-elodie', 'deepLink')).toBe(true)
  await passTime(2_000)
  await late
  expect(navigation.current).toMatchObject({ name: 'app.loading' })
  expect(navigation.current).not.toBe(before)
  expect(navigation.trail).toHaveLength(1)
  expect([...phone.disk.values.keys()]).toEqual(['authToken'])
  expect(await storage.getLocalToken()).toBe('session-of-elodie')
  expect((await customer.retrieve())?.firstName).toBe('Élodie')
  expect(phone.services.favouriteItems.state.favouriteItems).toEqual([])
})

test('a guest who goes on to sign in keeps the basket and the way back', async () => {
  const phone = await startSignedIn('session-of-tom')
  const { navigation, orderType, session, storage } = phone.services
  orderType.setOrderType(ORDER_TYPE.delivery)
  await storage.setCustomData('savedCartObjects', ['a salad'])
  await navigation.go('app.store', { storeId: 12 })
  phone.services.customer.setBuilding(2)
  await session.continueToLogin()
  expect(navigation.current).toMatchObject({ name: 'app.splash', params: { showGuestOption: false } })

  await session.completeSignIn('session-of-maya', 'google')
  expect(await storage.getCustomData('savedCartObjects')).toEqual(['a salad'])
  expect([...phone.disk.values.keys()].toSorted()).toEqual(['authToken', 'savedCartObjects'])
  expect(session.state).toMatchObject({
    isNewLogin: true,
    anonymousLogin: false,
    guest: { guestUserBuilding: 2, guestPageIndex: 2, guestToLoginFlow: true },
  })
  expect(navigation.trail[2]?.name).toBe('app.store')
  expect(orderType.getOrderType()).toBe(ORDER_TYPE.delivery)
  await session.endSession('menu')
  expect(orderType.getOrderType()).toBe(ORDER_TYPE.orderAhead)
  expect(session.state.guest.guestToLoginFlow).toBe(false)
})

test('a guest account stays a guest account, and a token that cannot be kept is no sign-in', async () => {
  const phone = await startPhone()
  const { session } = phone.services
  await session.completeSignIn('session-of-tom', 'guest')
  expect(session.state).toMatchObject({ anonymousLogin: true, firstLogin: true, isNewLogin: false })

  phone.disk.set = () => Promise.reject(new Error('The phone is full'))
  expect(await session.completeSignIn('session-of-maya', 'password')).toBe(false)
  expect(phone.shown).toMatchObject([{ kind: 'alert', title: 'Login Unsuccessful' }])
  expect(phone.shown[0]!.message).toContain('Free some of its storage')
})

test('a build without its keys says why nobody can sign in', async () => {
  const { services, shown } = await startPhone()
  const { settings } = services.build
  const { storageCipherKeys } = settings
  onTestFinished(() => void Object.assign(settings, { storageCipherKeys }))
  Object.assign(settings, { storageCipherKeys: { ...storageCipherKeys, key: '' } })
  expect(await services.session.completeSignIn('session-of-maya', 'password')).toBe(false)
  expect(shown.map(({ message }) => message)).toEqual([expect.stringContaining('no storage key')])
})

test('without a network a guest stays where they are', async () => {
  const phone = await startSignedIn('session-of-tom')
  phone.network.switchTo(false)
  await phone.services.session.continueToLogin()
  expect(phone.services.navigation.current?.name).toBe('app.before-home')
  expect(phone.shown).toMatchObject([{ title: 'No Network Connectivity' }])
})
