import { expect, onTestFinished, test } from 'vitest'
import { startAtCampus } from '../../../../testing/campusCard'
import { passTime, settled } from '../../../../testing/clock'
import { Lifetime } from '../../../foundation/screens/Lifetime'
import type { CampusCardOffer } from './CampusCardOffer'
import './CampusCardSheet.vue'
import { addCampusCardOrPayroll, offerCampusCard } from './offerCampusCard'

const PAYROLL_SITE = 4

/** Maya's phone on the landing screen, after a check-in. The window stays open until it is closed. */
async function startMaya(building?: number) {
  const phone = await startAtCampus(building)
  const { opened, platform, services } = { ...phone, platform: phone.services.platform }
  services.buildings.setIsNewBuildingCheckIn(true)
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const open = platform.windows.open.bind(platform.windows)
  const closed: number[] = []
  platform.windows.open = ((component: never, props: { ctrl?: object }) => {
    if (!props.ctrl) return open(component, props as never)
    opened.push({ component, props })
    let close = () => {}
    const answer = new Promise<undefined>((resolve) => (close = () => resolve(undefined)))
    return { answer, close: () => (closed.push(opened.length), close()) }
  }) as never
  const offer = async () => {
    void offerCampusCard(services, life)
    await settled()
    return opened.at(-1)?.props.ctrl as CampusCardOffer
  }
  return { ...phone, closed, life, offer }
}

test('the card is offered once after each check-in, and never to guests or owners', async () => {
  const { offer, opened, services } = await startMaya()
  const { buildings, customer, session } = services
  session.learn({ anonymousLogin: true })
  await offer()
  expect([opened.length, buildings.getIsNewBuildingCheckIn()]).toEqual([0, true])
  session.learn({ anonymousLogin: false })
  const ctrl = await offer()
  expect([opened.length, ctrl.payroll, await ctrl.mayLeave()]).toEqual([1, null, true])
  ctrl.close()
  await offer()
  expect(opened).toHaveLength(1)

  session.learn({ isNewLogin: true })
  await offer()
  expect(opened).toHaveLength(2)
  await customer.change({ tesselRealId: 'TESSEL-101' })
  session.learn({ isNewLogin: true })
  await offer()
  expect([opened.length, session.state.isNewLogin]).toEqual([2, false])
})

test('who chooses no issuer stays at the offer; an issuer’s page takes its place and outlasts it', async () => {
  const { answers, browser, closed, said, offer } = await startMaya()
  const ctrl = await offer()
  answers.push(undefined, ['1'])
  await ctrl.accept()
  expect(ctrl.state.step).toBe('offer')
  void ctrl.accept()
  await passTime(2_000)
  expect([browser.opened.length, browser.closed.length, closed.length]).toEqual([1, 0, 1])
  browser.arrive('https://issuer.test/?token=old')
  await settled()
  expect(said()).toEqual(['No such account'])
})

test('an account is proved in the window: first its address, then what its issuer asks for', async () => {
  const { account, answers, closed, offer } = await startMaya()
  const ctrl = await offer()
  answers.push(['3'])
  await ctrl.accept()
  expect([ctrl.state.step, ctrl.state.proof]).toEqual(['address', null])
  await ctrl.address.next()
  const { proof } = ctrl.state
  Object.assign(proof!, { state: { username: 'reader-7', password: '1234' } })
  void proof!.next()
  await passTime(7_100)
  expect([account.customer.tesselRealId, closed.length]).toEqual(['TESSEL-101', 1])
})

test('nothing is opened for a window that was closed before', async () => {
  const { answers, browser, offer } = await startMaya()
  const ctrl = await offer()
  answers.push(['4'])
  await ctrl.accept()
  await ctrl.address.next()
  ctrl.close()
  await passTime(3_000)
  expect(browser.opened).toEqual([])
})

test('employees agree before they are registered, and can decline until their next check-in', async () => {
  const { account, answers, closed, said, offer, opened, services } = await startMaya(PAYROLL_SITE)
  const ctrl = await offer()
  answers.push(false)
  expect(await ctrl.mayLeave()).toBe(false)
  answers.push(true)
  expect(await ctrl.mayLeave()).toBe(true)
  ctrl.close()
  services.session.learn({ isNewLogin: true })
  await offer()
  expect([opened.length, said().length]).toEqual([1, 2])

  services.customer.setBuilding(PAYROLL_SITE)
  services.buildings.setIsNewBuildingCheckIn(true)
  // The phone forgets the refusal a little later.
  await settled()
  const { payroll, ...again } = await offer()
  expect([opened.length, again.state.step]).toEqual([2, 'offer'])
  await payroll!.register()
  payroll!.agree('acceptedAuthorise', true)
  await payroll!.register()
  payroll!.agree('acceptedTerms', true)
  await (opened[1]!.props.ctrl as CampusCardOffer).accept()
  expect(said()).toEqual([
    'Please give your authorisation',
    'Please accept the terms and conditions',
    expect.stringContaining('successful'),
  ])
  expect([account.customer.tesselRealId, closed.length]).toEqual(['PAYROLL-101', 2])
})

test.each([
  ['where nobody pays through the payroll', 2, false],
  ['where nobody knows', PAYROLL_SITE, true],
])('a wallet goes on to the issuers %s', async (_name, building, fails) => {
  const { backend, life, opened, services } = await startMaya(building)
  if (fails) backend.faults.set('/tessel/orlaCheck', { kind: 'refused', status: 500 })
  let added = 0
  await addCampusCardOrPayroll(services, life, async () => void (added += 1))
  expect([added, opened.length]).toEqual([1, 0])
})
