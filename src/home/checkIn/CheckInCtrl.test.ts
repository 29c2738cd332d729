/*
 * Runs the check-in controller against a simulated phone and backend, and judges it by the
 * requests sent, the messages shown, the screen reached and the site the backend holds for the
 * person. `open` builds the controller on the member's or the guest's route and returns it with
 * helpers that search and pick. Faults set on the backend delay or refuse single paths, so that
 * tests can act while an answer is awaited. Timeouts are faked, which means that pauses and late
 * answers pass only when a test moves the clock.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { startBackend } from '../../../testing/backend'
import { passTime, settled } from '../../../testing/clock'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { CheckInCtrl } from './CheckInCtrl'
import { verifyVisitor } from './verifyVisitor'

type Phone = Awaited<ReturnType<typeof startPhone>>

async function open(phone: Phone, name: 'app.building-check-in' | 'app.building-check-in-guest') {
  // Only timeouts are faked, and before the controller exists, so that the ones it sets are caught
  // too.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  // The visit has to finish before the constructor runs, which picks its mode by the name of the
  // current screen.
  const ctrl = new CheckInCtrl(phone.services, await visit(phone.services, name))
  await settled()

  async function search(text: string) {
    ctrl.finder.type(text)
    // Exactly the typing pause of `SiteFinder`, so the question goes out at the end of it. The
    // check below then makes sure that the answer is in before a test reads the list.
    await passTime(500)
    expect(ctrl.finder.state.searching).toBe(false)
    return ctrl.finder.state.allBuildings
  }
  async function pick(text: string) {
    // Takes the first hit, so the text must find something. A locked site is only selected by
    // this; an unlocked one is joined before the promise resolves.
    await ctrl.selectBuildingFromList((await search(text))[0]!)
  }
  return { ctrl, search, pick, ...phone }
}

/** Maya, who has joined Harbour House alone. */
async function openMember() {
  const phone = await startSignedIn()
  personAt(phone.backend.site, 'Maya').buildings = [1]
  return open(phone, 'app.building-check-in')
}
const openGuest = async (phone?: Phone) => open(phone ?? (await startPhone()), 'app.building-check-in-guest')

/** Somebody who gets no account at first. */
async function openWithout(account: Fault) {
  const backend = startBackend()
  // Set before the phone opens the screen, since the controller asks for a guest's account as soon
  // as it is built.
  backend.faults.set('/customer/createGuestUser', account)
  return open(await startPhone(backend), 'app.building-check-in-guest')
}

const asked = ({ backend }: Pick<Phone, 'backend'>, path: string) => backend.requestsTo(path)
const screenOf = ({ services }: Pick<Phone, 'services'>) => services.navigation.current?.name
/**
 * Reads the backend's record and not the app's state, so it changes only when a check-in has
 * really arrived there.
 */
const buildingOf = ({ backend }: Pick<Phone, 'backend'>) => personAt(backend.site, 'Maya').customer.building

describe('the search', () => {
  it('asks once the person pauses, for three letters and more', async () => {
    const phone = await openMember()
    phone.ctrl.finder.type('li')
    await passTime(1_000)
    phone.ctrl.finder.type('lin')
    // One millisecond short of the pause. The next search starts the pause afresh, so the first
    // request is for "lind" and "lin" is never sent.
    await passTime(499)
    expect(asked(phone, 'listBuildingsByName')).toHaveLength(0)
    expect(await phone.search(' LIND ')).toMatchObject([{ name: 'Lindenwerft' }])
    expect(await asked(phone, 'listBuildingsByName')[0]!.json()).toEqual({ buildingName: 'lind' })
    expect(await phone.search('li')).toEqual([])
    expect([await phone.search('zzz'), phone.ctrl.finder.noMatches]).toEqual([[], true])
  })

  it('drops an answer that comes after more was typed', async () => {
    const phone = await openMember()
    phone.backend.faults.set('/building/listBuildingsByName', { kind: 'late', milliseconds: 1_000 })
    phone.ctrl.finder.type('harbour')
    // The question leaves after 500 ms and its answer needs another 1,000, so the field is emptied
    // while the answer is still on its way.
    await passTime(600)
    phone.ctrl.finder.type('')
    await passTime(5_000)
    expect(phone.ctrl.finder.state.allBuildings).toEqual([])
  })
})

describe('a search that fails', () => {
  it('by name says so instead of finding nothing, and can be sent again', async () => {
    const { backend, ctrl, search } = await openMember()
    backend.faults.set('/building/listBuildingsByName', { kind: 'refused', status: 500 })
    await search('harbour')
    // A failed search leaves the list empty as well; `trouble` is what keeps `noMatches` false.
    expect([ctrl.finder.noMatches, ctrl.finder.state.trouble]).toEqual([false, 'AN_UNKNOWN_ERROR_OCCURRED'])
    backend.faults.clear()
    // Asking again skips the typing pause, so no time has to pass before the answer.
    ctrl.searchAgain()
    await settled()
    expect(ctrl.finder.state.allBuildings).toHaveLength(1)
    expect(ctrl.finder.state.trouble).toBeNull()
  })

  it.each([
    ['fails', { kind: 'offline' }, 'Search With Your Geolocation'],
    ['finds nothing', { kind: 'refused', status: 200, body: [] }, 'No locations near you'],
  ] as const)('by place that %s says that', async (_how, fault, title) => {
    // A request that fails throws and is told as a failure, while an empty answer makes
    // `suggestNearby` return false and leads to the other title.
    const { backend, ctrl, location, shown } = await openMember()
    location.place = { latitude: 51.4531, longitude: -2.6012 }
    backend.faults.set('/building/listBuildingsByLocation', fault)
    await ctrl.forceSearchGeolocationBuildings()
    expect(shown).toMatchObject([{ title }])
  })
})

it('forgets the place of the phone for somebody who types meanwhile', async () => {
  const { backend, ctrl, location, search } = await openMember()
  location.place = { latitude: 51.4531, longitude: -2.6012 }
  backend.faults.set('/building/listBuildingsByLocation', { kind: 'late', milliseconds: 2_000 })
  const nearby = ctrl.forceSearchGeolocationBuildings()
  // Typing makes the question about the place outdated and ends `locating` at once. When the sites
  // nearby arrive later, they neither replace the list nor bring a message.
  await search('harbour')
  expect(ctrl.finder.state.locating).toBe(false)
  await passTime(2_000)
  await nearby
  expect(ctrl.finder.state.allBuildings).toMatchObject([{ name: 'Harbour House' }])
})

describe('a locked site', () => {
  it('opens with its own code only', async () => {
    const phone = await openMember()
    await phone.pick('lon')
    expect(asked(phone, '/building/find')).toHaveLength(0)
    phone.ctrl.state.buildingCode = '10418'
    await phone.ctrl.leaveBuildingCode()
    // The second call sends nothing, because this code is already noted as submitted. That is why
    // a single toast is expected.
    await phone.ctrl.leaveBuildingCode()
    expect(phone.shown).toEqual([{ kind: 'toast', message: 'Check in code does not match' }])
    expect(buildingOf(phone)).toBe(1)

    phone.ctrl.state.buildingCode = ' 77031 '
    const tapped = phone.ctrl.submitBuildingCode()
    // A tap on the button also takes the focus from the field. `submitBuildingCode` notes the code
    // before it first waits, so the call for the leaving field finds it already sent, and the site
    // is set once.
    await Promise.all([tapped, phone.ctrl.leaveBuildingCode()])
    expect(asked(phone, '/building/set')).toHaveLength(1)
    expect([buildingOf(phone), screenOf(phone)]).toEqual([4, 'app.loading'])
  })

  it('stays locked when it was found near, whatever was typed before', async () => {
    const phone = await openMember()
    // Leaves a text in the field. Sites found by place are listed without any search text, so what
    // was typed can't count as their code.
    await phone.search('zzz')
    phone.location.place = { latitude: 51.4531, longitude: -2.6012 }
    await phone.ctrl.forceSearchGeolocationBuildings()
    const [nearest] = phone.ctrl.finder.state.allBuildings
    expect(nearest).toMatchObject({ name: 'Longshore Laboratories', locked: true })
    await phone.ctrl.selectBuildingFromList(nearest!)
    expect(asked(phone, '/building/find')).toHaveLength(0)
  })

  it('opens at once for somebody who searched for its code', async () => {
    const phone = await openMember()
    // The typed text is the site's own code, so the suggestion comes unlocked and picking it joins
    // site 4 without the code field.
    await phone.pick('77031')
    expect(buildingOf(phone)).toBe(4)
  })

  it('asks for a code that is missing', async () => {
    const phone = await openMember()
    await phone.pick('lon')
    // Picking sets the submitted code back to null, which differs from the empty field. Leaving it
    // therefore counts as a first try and brings the message.
    await phone.ctrl.leaveBuildingCode()
    expect(phone.shown).toMatchObject([
      { title: 'Check-in Unsuccessful', message: 'Please enter a valid code to proceed. ' },
    ])
  })
})

describe('scanning', () => {
  it.each([
    ['  10419 ', 3, []],
    ['10417', 1, ['You are already checked in to this building.  Please try again. ']],
    ['unknown', 1, ['The code cannot be recognised.  Please try again or contact customer support. ']],
  ])('the code "%s" leads to site %s', async (code, building, messages) => {
    const phone = await openMember()
    // Queued in advance as what the scanner will read.
    phone.answers.push({ code })
    await phone.ctrl.scanQRCode()
    expect(phone.shown.map(({ message }) => message)).toEqual(messages)
    expect(buildingOf(phone)).toBe(building)
  })
})

describe('a site that verifies its visitors', () => {
  it.each([
    ['lime', 3, undefined],
    ['Lime', 1, 'The verification code you provided is invalid. Please try again'],
    [null, 1, undefined],
  ])('answered with %s leads to site %s', async (typed, building, message) => {
    const phone = await openMember()
    // The list counts from 0 and the ids from 1, so index 2 is site 3, the one that "lind" finds.
    phone.backend.site.buildings[2]!.verificationNeeded = true
    phone.answers.push(typed)
    await phone.pick('lind')
    // The refusal is the second thing shown, after the window that asks for the code. With the
    // right code, or when the window is dismissed, nothing follows it.
    expect(phone.shown[1]?.message).toBe(message)
    expect([buildingOf(phone), phone.ctrl.busy.now]).toEqual([building, false])
  })

  it('lets nobody in when the build has no code', async () => {
    const { answers, services } = await startPhone()
    // Only `build` is replaced; everything else is inherited from the phone's services, which stay
    // as they are.
    const settings = { ...services.build.settings, CHECK_IN_VERIFICATION_CODE: '' }
    answers.push('')
    expect(await verifyVisitor(Object.create(services, { build: { value: { settings } } }))).toBe(false)
  })
})

it('says when a check-in fails, and lets people try again', async () => {
  const phone = await openMember()
  phone.backend.faults.set('/building/set', { kind: 'offline' })
  await phone.pick('lind')
  expect(phone.shown).toMatchObject([
    { title: 'Check-in Unsuccessful', message: 'Please check your network connection and try again. ' },
  ])
  phone.backend.faults.clear()
  // Picking a site leaves the list in place, so the same one can be tapped again after the
  // failure.
  await phone.ctrl.selectBuildingFromList(phone.ctrl.finder.state.allBuildings[0]!)
  expect(buildingOf(phone)).toBe(3)
})

it('joins no site for people who search on before its answer comes', async () => {
  const phone = await openMember()
  const [site] = await phone.search('lind')
  phone.backend.faults.set('/building/find', { kind: 'late', milliseconds: 2_000 })
  const joining = phone.ctrl.selectBuildingFromList(site!)
  // Typing clears the picked site. That ends the wait inside `checkIn` and frees `busy`, and the
  // late answer is dropped before the site is set.
  await phone.search('mill')
  // They can tap the right one at once.
  expect(phone.ctrl.busy.now).toBe(false)
  await passTime(2_000)
  await joining
  expect([buildingOf(phone), screenOf(phone)]).toEqual([1, 'app.building-check-in'])
})

describe('somebody without an account', () => {
  it('gets one, with the name of the last guest on this phone', async () => {
    const phone = await startPhone()
    await phone.services.storage.setCustomData('guest_username', 'guest-9')
    const { ctrl, services, backend } = await openGuest(phone)
    expect(ctrl.guest.state.isGuestLoginOn).toBe(false)
    expect(await asked({ backend }, 'createGuestUser')[0]!.json()).toEqual({ username: 'guest-9' })
    expect(services.session.state.anonymousLogin).toBe(true)
    expect(await services.storage.localTokenExists()).toBe(true)
  })

  it.each([
    ['GRANTED', 'Longshore Laboratories'],
    ['NOT_REQUESTED', undefined],
  ] as const)('with the place of the phone %s sees nearby: %s', async (status, name) => {
    const phone = await startPhone()
    Object.assign(phone.location, { status, place: { latitude: 51.4531, longitude: -2.6012 } })
    const { ctrl, location } = await openGuest(phone)
    await passTime(100)
    expect(ctrl.finder.state.allBuildings[0]?.name).toBe(name)
    // The unchanged status shows that opening the screen never asked for permission; it only uses
    // one already given.
    expect(location.status).toBe(status)
  })

  it('keeps the one that is there', async () => {
    // A stored token ends the attempt before any account is requested.
    const phone = await openGuest(await startSignedIn())
    expect(asked(phone, 'createGuestUser')).toHaveLength(0)
  })

  it('gets it with the next search when there was none at first', async () => {
    const phone = await openWithout({ kind: 'refused', status: 200, body: {} })
    expect(phone.shown).toEqual([{ kind: 'toast', message: 'Error with guest login; please try again' }])
    phone.backend.faults.clear()
    // A finished attempt isn't kept, so this search begins a new one and waits for its account
    // before it asks for sites.
    await phone.pick('mill')
    expect(screenOf(phone)).toBe('app.splash')
  })

  it('types at once, is told when it takes long, and may ask anew', async () => {
    const { backend, ctrl, services, shown } = await openWithout({ kind: 'late', milliseconds: 20_000 })
    const { finder } = ctrl
    finder.type('harbour')
    // Covers the typing pause and the time after which a search counts as slow, while the account
    // needs 20 seconds. The search still waits for it, so both `searching` and `trouble` are set.
    await passTime(7_000)
    expect(finder.state).toMatchObject({ searching: true, trouble: 'SLOW_INTERNET_CONNECTION' })
    backend.faults.clear()
    // Gives up the slow attempt as well, so the search gets its account from a new one.
    ctrl.searchAgain()
    await settled()
    expect(finder.state.allBuildings).toMatchObject([{ name: 'Harbour House' }])

    const token = await services.storage.getLocalToken()
    // Now the answer to the abandoned attempt comes in. It must neither replace the newer token
    // nor tell of an error.
    await passTime(20_000)
    expect([await services.storage.getLocalToken(), shown]).toEqual([token, []])
  })

  it.each([
    [false, 'app.splash'],
    [true, 'app.loading'],
  ])('joins a site for guests only: %s, and goes on to %s', async (guestOnly, screen) => {
    const phone = await openGuest()
    phone.backend.site.buildings[0]!.guestOnly = guestOnly
    await phone.pick('harbour')
    expect(screenOf(phone)).toBe(screen)
    expect(phone.services.session.state.guest).toEqual({
      guestUserBuilding: 1,
      guestPageIndex: -1,
      guestToLoginFlow: true,
    })
  })

  it('writes to the support at once', async () => {
    const phone = await openGuest()
    phone.ctrl.goToSupport()
    await settled()
    expect(phone.supportChat.composed[0]).toBe(
      'Hi! I need help with checking-in to my virtual restaurant: \n\n',
    )
    // The message goes straight into the chat, so the support screen isn't opened.
    expect(screenOf(phone)).toBe('app.building-check-in-guest')
  })
})
