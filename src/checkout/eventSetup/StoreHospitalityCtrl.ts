/*
 * Steps through the planning of an event and then opens the store's menu with the order type set
 * to hospitality. The plan is an object held by the event plan service, so what is written to it
 * here can be read after this screen is gone. Steps and selected meals stay in the controller.
 */
import { reactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { MeetingRoom, Store } from '../../catalogue/records/store'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { HospitalityDetails } from './EventPlanService'

/**
 * Steps count from 0, so there are five.
 */
const LAST_STEP = 4
/** The meals at an event, of which there may be several. */
const serviceWindows = ['BREAKFAST', 'LUNCH', 'DINNER', 'OTHER'] as const

/** Leads through the plan of an event, then to its food. */
export class StoreHospitalityCtrl {
  readonly state = reactive({
    step: 0,
    serviceWindows: serviceWindows.map((name) => ({ name, selected: false })),
  })
  readonly store: Store | undefined
  readonly plan: HospitalityDetails

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.store-hospitality'>,
  ) {
    this.store = use.stores.getStore(screen.params.storeId)
    // Starts an empty plan in the service: opening this screen discards the plan made before.
    this.plan = use.eventPlan.begin()
    screen.onBack(() => this.back())
    if (!this.store) void use.navigation.go('app.before-home', {}, { replace: true })
  }

  get locations(): MeetingRoom[] {
    return (this.store?.meetingRooms ?? []).filter(({ roomType }) => roomType === 'hospitality_collect')
  }

  get location(): string {
    // Room ids are compared as strings, as the plan stores them; no match gives an empty name.
    return this.locations.find(({ id }) => String(id) === this.plan.location)?.name ?? ''
  }

  get hasMeals(): boolean {
    return this.state.serviceWindows.some(({ selected }) => selected)
  }

  nextHospitalityStep(): void {
    this.state.step = Math.min(this.state.step + 1, LAST_STEP)
  }

  lastHospitalityStep(): void {
    this.state.step = Math.max(this.state.step - 1, 0)
  }

  back(): void {
    // Goes back through the steps first and leaves the screen only from step 0.
    if (this.state.step) this.lastHospitalityStep()
    else this.use.navigation.backOrHome()
  }

  selectServiceWindow(index: number): void {
    const meal = this.state.serviceWindows[index]
    if (meal) meal.selected = !meal.selected
  }

  async chooseLocation(): Promise<void> {
    const question = {
      title: this.use.texts.t('EVENT_LOCATION'),
      choices: this.locations.map(({ id, name }) => ({ id: String(id), name })),
      chosen: [this.plan.location],
    }
    const id = await chooseOne(this.use, this.screen.life, question)
    // Without a choice the earlier location stays.
    if (id) this.plan.location = id
  }

  /** Leads to the menu, to order for the event. */
  goToStore(): void {
    const { navigation, orderType } = this.use
    // Set before leaving, so that the menu opens with the order type in place.
    orderType.setOrderType(ORDER_TYPE.hospitality)
    void navigation.go('app.store', { storeId: this.screen.params.storeId })
  }
}
