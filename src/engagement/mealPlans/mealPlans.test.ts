/*
 * Takes the meal plan page through one success and one failure against the test backend. The first
 * controller joins a plan and leaves the page; a second one then has its request fail, and must
 * keep the plan and stay where it is.
 */
import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { MealPlanSelectionCtrl } from './MealPlanSelectionCtrl'

test('a meal plan that couldn’t be joined stays chosen, and the others aren’t joined again', async () => {
  const { backend, services, shown } = await startSignedIn()
  const ctrl = new MealPlanSelectionCtrl(services, await visit(services, 'app.meal-plan-selection'))
  await settled()
  const [lunches, soup] = ctrl.mealPlans.answer!
  expect(ctrl.priceOf(soup!)).toBe('£4.50')
  ctrl.select(lunches!, true)
  // Two calls at once act as a double tap: the plan must be listed once for the customer.
  await Promise.all([ctrl.onSubscribe(), ctrl.onSubscribe()])
  await settled()
  const maya = personAt(backend.site, 'Maya')
  expect([maya.mealPlans, services.navigation.current?.name]).toEqual([[lunches!.id], 'app.before-home'])

  const later = new MealPlanSelectionCtrl(services, await visit(services, 'app.meal-plan-selection'))
  for (const plan of [lunches!, soup!]) later.select(plan, true)
  // Ticking and unticking the joined plan leaves soup as the one id to send, so the fault below
  // hits that request alone.
  later.select(lunches!, false)
  backend.faults.set('/mealPlan/editSubscription', { kind: 'offline' })
  await later.onSubscribe()
  expect([[...later.selectedMealPlans], services.navigation.current?.name]).toEqual([
    [soup!.id],
    'app.meal-plan-selection',
  ])
  expect(shown.at(-1)?.title).toBe('There Was An Error Subscribing')
})
