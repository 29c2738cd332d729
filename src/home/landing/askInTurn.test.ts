/*
 * Checks which windows the landing screen opens by itself, in what order, and when none may open.
 * startTom signs Tom in and hands out land, which begins a visit, and windows, which lists what
 * has opened since. Questions run in the background of a visit, so the tests wait for the expected
 * windows. The last two tests look at the basket count and at the request for the last building.
 */
import { expect, test, vi } from 'vitest'
import { promotionsOf } from '../../../backend/site/offers'
import { startBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import PauseSheet from '../../placedOrders/rating/PauseSheet.vue'
import RatingSheet from '../../placedOrders/rating/RatingSheet.vue'
import SurveySheet from '../../placedOrders/survey/SurveySheet.vue'
import { BeforeHomeCtrl } from './BeforeHomeCtrl'

/** Tom, who has joined a site where he has eaten before. */
async function startTom() {
  const backend = startBackend()
  const allergies = [{ allergenId: 1, allergic: false }]
  Object.assign(personAt(backend.site, 'Tom').customer, { allergies, building: 1 })
  const phone = await startSignedIn('session-of-tom', backend)
  const { promotions, stores } = phone.services
  // firstUnseenSurvey looks at promotions only once there are stores, so without this list no
  // survey could open here.
  await stores.list()
  const land = async () => {
    // Emptied in place, since the tests hold the same array through the spread phone; windows()
    // then tells of this visit alone.
    phone.opened.length = 0
    const ctrl = new BeforeHomeCtrl(phone.services, await visit(phone.services, 'app.before-home'))
    await settled()
    return ctrl
  }
  const windows = () => phone.opened.map(({ component }) => component)
  return { ...phone, land, promotions, windows }
}

test('each visit asks one thing, a survey once a run, and none after people have gone on', async () => {
  const { answers, backend, land, promotions, services, windows } = await startTom()
  answers.push('skip')
  await land()
  await vi.waitFor(() => expect(windows()).toEqual([RatingSheet, PauseSheet]))
  // The survey in front has null for its questions, so isUnseen passes over it and find goes on to
  // those behind.
  const body = [{ id: 4711, type: 'surveyPromotion', questions: null }, ...promotionsOf(103)]
  backend.faults.set('/customer/promotions', { kind: 'refused', status: 200, body })
  await land()
  expect(windows()).toEqual([])
  // The survey arrives only now, behind one that asks nothing.
  await promotions.promotions()
  await vi.waitFor(() => expect(windows()).toEqual([SurveySheet]))

  await land()
  await services.navigation.go('app.home')
  // With every survey now counting as unseen, only the ended life of the landing screen keeps the
  // sheet closed.
  services.promotions.isSurveyShown = () => false
  await promotions.promotions()
  await settled()
  expect(windows()).toEqual([])
})

test.each([{ anonymousLogin: true }, { isKioskTablet: true }])('nobody asks for stars: %o', async (who) => {
  const { land, promotions, services, windows } = await startTom()
  // Either flag makes askForRating answer false, so the loop goes on to the survey in the same
  // visit.
  services.session.learn(who)
  await promotions.promotions()
  await land()
  await vi.waitFor(() => expect(windows()).toEqual([SurveySheet]))
})

test('the basket tells how many baskets are open at this site', async () => {
  const { land, services } = await startTom()
  const basket = { orderType: 7, cart: [{ menuItemLevelId: 1, quantity: 1 }] }
  // Only a counts: b has an empty cart, c another order type, and d differs from a in its store
  // alone.
  const all = [
    { ...basket, id: 'a', storeId: 11 },
    { ...basket, id: 'b', storeId: 12, cart: [] },
    { ...basket, id: 'c', storeId: 12, orderType: 3 },
    { ...basket, id: 'd', storeId: 4711 },
  ]
  vi.spyOn(services.savedBaskets, 'baskets', 'get').mockReturnValue(all as never)
  const ctrl = await land()
  expect([ctrl.incompleteBasketCount, ctrl.takesOrders]).toEqual([1, true])
})

test('whoever no longer belongs to the site that their phone remembers is brought to another one', async () => {
  const { backend, land, services } = await startTom()
  const asked = () => backend.requestsTo('/building/getLastBuilding').length
  await land()
  personAt(backend.site, 'Tom').customer.building = 0
  expect(asked()).toBe(0)
  await services.customer.retrieve()
  await vi.waitFor(() => expect(asked()).toBe(1))
  await services.session.endSession('menu')
  await settled()
  expect(asked()).toBe(1)
})
