/*
 * Loads the meal plans of the customer's building, keeps the ids that are ticked, and subscribes
 * to them together. Each plan that is joined leaves the selection, so what remains after a failure
 * is exactly what a second attempt has to send. The page closes only when nothing was refused.
 */
import { shallowReactive } from 'vue'
import type { MealPlan } from '../../catalogue/stores/StoreDetailsService'
import { Query } from '../../foundation/screens/Query'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** The meal plans of the site, of which people join as many as they like. */
export class MealPlanSelectionCtrl {
  readonly mealPlans: Query<readonly MealPlan[]>
  readonly selectedMealPlans = shallowReactive(new Set<number>())
  readonly subscribing = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.meal-plan-selection'>,
  ) {
    const { actions, buildings, storeDetails } = use
    actions.record('access page', { page: 'Meal Plan Selection' })
    screen.onBack(() => this.back())
    this.mealPlans = new Query(use, screen.life, () => storeDetails.listMealPlans(buildings.getBuildingId()))
  }

  priceOf({ currency, price }: MealPlan): string {
    return this.use.currency.format(price, currency)
  }

  select({ id }: MealPlan, on: boolean): void {
    if (on) this.selectedMealPlans.add(id)
    else this.selectedMealPlans.delete(id)
  }

  /** Joins the chosen plans. Those that fail stay chosen. */
  async onSubscribe(): Promise<void> {
    const { notices, texts } = this.use
    // A copy, because join empties the set while the requests run, and wanted.length is still
    // needed afterwards.
    const wanted = [...this.selectedMealPlans]
    const refusals = await this.subscribing.run(() => Promise.all(wanted.map((id) => this.join(id))))
    if (!refusals) return
    // One message is enough for several failures: if the second and third of three plans fail, the
    // second's reason is told and both stay chosen.
    const refusal = refusals.find((one) => one !== null)
    if (refusal) notices.tellFailure('THERE_WAS_AN_ERROR_SUBSCRIBING', refusal.reason)
    else if (wanted.length) notices.toast(texts.t('SUCCESSFULLY_SUBSCRIBED'))
    // An empty selection also leads back, just without the toast. Someone who has left the page
    // meanwhile isn't sent back once more.
    if (!refusal && !this.screen.life.ended) this.back()
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  /**
   * Catches its own failure, so that Promise.all waits for every plan instead of stopping at the
   * first refusal.
   */
  private async join(id: number): Promise<{ reason: unknown } | null> {
    try {
      await this.use.allowances.subscribeToMealPlan(id, true)
      this.selectedMealPlans.delete(id)
      return null
    } catch (reason) {
      return { reason }
    }
  }
}
