/*
 * Runs the promotion service against a simulated backend and compares what it holds after good
 * answers and after refusals. Each test starts its own signed-in session, loads through the async
 * methods and reads the result back through the plain getters.
 */
import { expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

it('keeps a store’s meal deals, and those it has when the backend refuses', async () => {
  const { services, backend } = await startSignedIn()
  const { promotions } = services
  expect(promotions.getMealDeals(11)).toEqual([])
  const deals = await promotions.mealDealsAsMenuItems(11)
  const [sandwich] = [...deals[0]!.mealDealItemIdSet]
  expect(promotions.isMenuItemHiddenByMealDeal(sandwich!, 11)).toBe(false)

  // The deal changes on the backend after the first load, so the second load has to replace the
  // deals already held. Store 12 was never loaded and therefore hides nothing.
  backend.site.mealDeals.get(11)![0]!.hideItemsFromMenu = true
  await promotions.mealDealsAsMenuItems(11)
  expect([11, 12].map((store) => promotions.isMenuItemHiddenByMealDeal(sandwich!, store))).toEqual([
    true,
    false,
  ])

  // From here on requests are refused, yet the load still resolves and the one deal stays.
  backend.faults.set('*', { kind: 'refused', status: 500 })
  await promotions.mealDealsAsMenuItems(11)
  expect(promotions.getMealDeals(11)).toHaveLength(1)
})

it('keeps offers on items and for first orders, but no promotion that can’t be confirmed', async () => {
  const { services, backend } = await startSignedIn()
  const { promotions } = services
  // `allSettled` lets all three loads finish even though the first rejects on a refusal; `all`
  // would fail before the results could be compared.
  const load = () =>
    Promise.allSettled([
      promotions.promotions(),
      promotions.menuItemPromotions(),
      promotions.firstOrderDiscountMenuItems(),
    ])
  const known = () => ({
    itemPromotions: promotions.getMenuItemPromotions(),
    firstOrderDiscount: {
      menuItemIds: promotions.getFirstOrderDiscountMenuItems(),
      menuItemLevelIds: promotions.getFirstOrderDiscountMenuItemLevels(),
    },
  })
  expect(known()).toEqual({
    itemPromotions: {},
    firstOrderDiscount: { menuItemIds: [], menuItemLevelIds: [] },
  })
  await load()
  const { itemPromotions, firstOrderDiscount } = backend.site
  expect(known()).toEqual({ itemPromotions, firstOrderDiscount })
  expect(promotions.getPromotions()).toHaveLength(1)
  backend.faults.set('*', { kind: 'refused', status: 500 })
  // Index 0 is `promotions()`. It alone rejects and empties its list, while item offers and first
  // order discounts keep their earlier values.
  expect((await load())[0]).toMatchObject({ status: 'rejected' })
  expect(known()).toEqual({ itemPromotions, firstOrderDiscount })
  expect(promotions.getPromotions()).toEqual([])
})

it('offers a survey once and sends its answers', async () => {
  const { services, backend } = await startSignedIn('session-of-tom')
  const { promotions } = services
  const survey = (await promotions.promotions()).find(({ type }) => type === 'surveyPromotion')!
  // Loading a survey doesn't mark it as shown; only `setSurveyShown` does.
  expect(promotions.isSurveyShown(survey.id)).toBe(false)
  promotions.setSurveyShown(survey.id)
  expect(promotions.isSurveyShown(survey.id)).toBe(true)
  const answers = [{ question_id: 22, question_number: 2, answer_text: 'More soup' }]
  await promotions.submitSurveyAnswers(answers, true)
  expect(backend.site.surveyAnswers).toEqual([{ answers, anonymousSurvey: true }])
})
