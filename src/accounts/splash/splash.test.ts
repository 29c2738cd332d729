/*
 * Drives the controllers of the two sign-in screens against a phone and a backend made for tests,
 * and checks the requests sent, the messages shown and the screen reached. A shared helper builds
 * the first screen and waits until its buttons take taps, since an earlier tap would be dropped.
 * Tests that need a prepared phone, with faults or a history, hand it to the helper.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { passTime } from '../../../testing/clock'
import { startPhone } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { SplashCtrl } from './SplashCtrl'
import { SplashNewCtrl } from './SplashNewCtrl'

type Phone = Awaited<ReturnType<typeof startPhone>>

/** The first screen of a guest who wants to sign in at a site; without one, of a fresh phone. */
async function start(building = 0, phone?: Phone) {
  const { services, ...rest } = phone ?? (await startPhone())
  // The guest state must be set before the controller exists, because its constructor reads the
  // building from there. With guestPageIndex at -1 no page counts as the one the guest came from,
  // so back() would take a single step.
  if (building)
    services.session.state.guest = { guestUserBuilding: building, guestPageIndex: -1, guestToLoginFlow: true }
  const screen = await visit(services, 'app.splash', { showGuestOption: true })
  const ctrl = new SplashNewCtrl(services, screen)
  // askBuilding raises its flag before its first await, so the buttons already rest when the
  // constructor returns.
  expect(ctrl.loadingLogin).toBe(building > 0)
  await vi.waitFor(() => expect(ctrl.loadingLogin).toBe(false))
  return { services, ctrl, ...rest }
}

const screenOf = ({ services }: Pick<Phone, 'services'>) => services.navigation.current?.name

describe('what the first screen offers', () => {
  it('is the edition’s own without a site', async () => {
    const { ctrl } = await start()
    expect(ctrl.primarySsoList.value).toEqual([])
    expect(ctrl.options.value).toMatchObject({ hasContinueWithEmail: true, hasContinueAsGuest: true })
  })

  it('follows the site, also one that the phone doesn’t know yet', async () => {
    const { ctrl } = await start(1)
    expect(ctrl.primarySsoList.value).toMatchObject([{ name: 'work account' }])
    expect(ctrl.options.value).toMatchObject({ hasContinueWithGoogle: false, requiresAgeConsent: false })
  })

  it('falls back to the edition’s own when the site can’t be asked', async () => {
    const phone = await startPhone()
    for (const path of ['/sso/getBuildingSso', '/building/findBuildingsById'])
      phone.backend.faults.set(path, { kind: 'refused', status: 500 })
    // Both lookups catch their own failure and give no providers and an empty building, and an
    // empty building hides nothing.
    const { ctrl } = await start(1, phone)
    expect(ctrl.options.value).toMatchObject({ hasContinueWithGoogle: true })
  })
})

describe('an account of the phone', () => {
  it('signs in, and the consent is kept with the account', async () => {
    const phone = await start(2)
    phone.phoneAccounts.googleAccount = { email: 'maya@harbour.example', idToken: 'x' }
    // The age gate stops this tap before busy begins, so the next one isn't held up.
    await phone.ctrl.signInWithGoogle()
    expect(phone.shown).toEqual([{ kind: 'toast', message: 'Please accept age consent' }])
    phone.ctrl.ageGate.changeAgeConsent(true)

    // Not awaited, as the promise stays open for another second after the sign-in while the
    // buttons rest. The test waits for the stored consent instead.
    void phone.ctrl.signInWithGoogle()
    await vi.waitFor(() => expect(phone.backend.site.ageConsents).toHaveLength(1))
    expect(screenOf(phone)).toBe('app.loading')
    const sent = phone.backend.requestsTo('/sso/signInWithGoogleAuth')[0]!
    expect(await sent.json()).toMatchObject({
      email: 'maya@harbour.example',
      idToken: 'x',
      appId: 'com.quorvo.noonling',
      platform: expect.any(String),
    })
    const consent = phone.backend.requestsTo('saveCustomerAgeConsentData')[0]!
    expect(consent.headers.get('X-Auth-Token')).toBe(await phone.services.storage.getLocalToken())
  })

  it.each([
    ['no such sign-in', null],
    ['a cancelled sheet', new Error('cancelled')],
    ['an account that nobody knows', { email: 'x' }],
  ])('can fail: %s', async (_reason, account) => {
    const phone = await start()
    phone.phoneAccounts.appleAccount = account
    // The clock is faked before the tap so that the one-second rest runs on it: after 999 ms the
    // buttons still rest, after 1000 ms they are free.
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    void phone.ctrl.signInWithApple()
    // Dropped because the first tap is still busy, hence the single alert below.
    void phone.ctrl.signInWithApple()
    await passTime(999)
    expect(phone.shown).toEqual([
      { kind: 'alert', title: 'Login Unsuccessful', message: 'Please try again. ' },
    ])
    expect(phone.ctrl.loadingLogin).toBe(true)
    await passTime(1)
    expect(phone.ctrl.loadingLogin).toBe(false)
  })
})

describe('going on as a guest', () => {
  it('makes an account, and takes it up again the next time', async () => {
    const phone = await start()
    await phone.ctrl.guestLogin()
    expect(screenOf(phone)).toBe('app.loading')
    expect(phone.services.session.state.anonymousLogin).toBe(true)
    const username = await phone.services.storage.getCustomData('guest_username')
    const { accounts } = phone.backend.site
    expect(username).toBe(accounts.at(-1)!.username)

    const known = accounts.length
    // The second phone shares the backend but not the storage, so the username is copied over. The
    // number of accounts then stays as it was.
    const later = await start(0, await startPhone(phone.backend))
    await later.services.storage.setCustomData('guest_username', username)
    await later.ctrl.guestLogin()
    expect([screenOf(later), accounts.length]).toEqual(['app.loading', known])
  })

  it('says so when there is none', async () => {
    const phone = await start()
    // The request succeeds but its reply holds no account, so there is no token to complete a
    // sign-in with.
    phone.backend.faults.set('/customer/createGuestUser', { kind: 'refused', status: 200, body: {} })
    await phone.ctrl.guestLogin()
    expect(phone.shown).toEqual([{ kind: 'toast', message: 'Error with guest login; please try again' }])
    expect([screenOf(phone), phone.ctrl.loadingLogin]).toEqual(['app.splash', false])
  })

  it('leads back to the screen from which a guest came', async () => {
    const phone = await startPhone()
    const { navigation, session } = phone.services
    session.state.anonymousLogin = true
    await navigation.go('app.home')
    await navigation.go('app.perks')
    // Index 1 in the trail is app.home. back() goes trail.length - 1 - 1 steps and so lands there,
    // past app.perks. It counts the steps before it resets the guest state, which would lose the
    // index.
    session.state.guest = { guestUserBuilding: -1, guestPageIndex: 1, guestToLoginFlow: true }
    const { ctrl } = await start(0, phone)
    await ctrl.guestLogin()
    await vi.waitFor(() => expect(screenOf(phone)).toBe('app.home'))
    // A link to another site stays there.
    expect(session.state.guest.guestToLoginFlow).toBe(false)
    expect(phone.backend.requestsTo('createGuestUser')).toEqual([])
  })
})

it('the way over e-mail hands the age question on to the registration', async () => {
  const phone = await start(2)
  // Without consent the gate refuses within the call itself, so the screen can be checked at once.
  void phone.ctrl.loginEmail()
  expect(screenOf(phone)).toBe('app.splash')
  phone.ctrl.ageGate.changeAgeConsent(true)
  void phone.ctrl.loginEmail()
  await vi.waitFor(() => expect(screenOf(phone)).toBe('app.splash-email'))
  const { params } = phone.services.navigation.current!
  const ctrl = new SplashCtrl(phone.services, await visit(phone.services, 'app.splash-email', params))
  ctrl.signUp()
  await vi.waitFor(() => expect(screenOf(phone)).toBe('app.register'))
  expect(phone.services.navigation.current?.params).toEqual({ requiresAgeConsent: true })
})
