import { shallowReactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { EventDetails } from '../../orders/records/eventDetails'
import type { OrderDraft } from '../../ordering/request/orderDraft'
import type { HospitalityDetails } from '../eventSetup/EventPlanService'
import { eventFields, needsDetails, tableLayouts, type EventField } from './eventFields'
import { timeOfField } from './fieldTime'

interface EventScreen {
  readonly store: Store
  readonly order: Pick<OrderDraft, 'costCentre' | 'orderType' | 'time'>
}

/** The form in which the host describes an event. */
export class EventCtrl {
  readonly state = shallowReactive({
    isOpen: false,
    /** The field to which people are to be led. */
    asked: null as keyof EventDetails | null,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: EventScreen,
  ) {
    this.state.isOpen = needsDetails(screen.store)
  }

  /** Called once the basket is there. */
  open(): void {
    const { order, store } = this.screen
    if (order.orderType !== ORDER_TYPE.hospitality) return
    this.use.cart.wish({ event: firstDetails(this.use, store, this.details) })
    void this.takeAccount()
  }

  /** Whether the form of an event shows: it does once there is a time. */
  get isShown(): boolean {
    const { order } = this.screen
    return order.orderType === ORDER_TYPE.hospitality && order.time !== null && this.fields.length > 0
  }

  get details(): EventDetails {
    return this.use.cart.state.wishes.event
  }

  get fields(): EventField[] {
    return eventFields(this.screen.store, this.details)
  }

  toggle(): void {
    this.state.isOpen = !this.state.isOpen
  }

  ask(detail: keyof EventDetails): void {
    Object.assign(this.state, { isOpen: true, asked: detail })
  }

  set<Name extends keyof EventDetails>(name: Name, value: EventDetails[Name]): void {
    this.use.cart.wish({ event: { ...this.details, [name]: value } })
  }

  /** Minus stops at one guest. */
  changeGuests(change: 1 | -1): void {
    const { guestCount = 0 } = this.details
    if (change > 0 || guestCount > 1) this.set('guestCount', guestCount + change)
  }

  async chooseLayout(): Promise<void> {
    const { tableLayout = '' } = this.details
    const question = {
      title: this.use.texts.t('TABLE_LAYOUT'),
      choices: tableLayouts.map(({ id, name }) => ({ id, name: this.use.texts.t(name) })),
      chosen: [tableLayout],
    }
    const chosen = await chooseOne(this.use, this.life, question)
    if (chosen) this.set('tableLayout', chosen)
  }

  /** The site's account pays, unless another one is named. */
  private async takeAccount(): Promise<void> {
    const { buildings } = this.use
    const { costCentre } = this.screen.order
    await buildings.list().catch(() => {})
    const { defaultHospitalityAccountNumber } = buildings.getCurrentBuilding()
    if (!this.life.ended) costCentre.accountNumber ??= defaultHospitalityAccountNumber || null
  }
}

/** What the form of an event begins with: earlier answers, else the plan, else what is known of the customer. */
function firstDetails({ customer, eventPlan }: Services, store: Store, known: EventDetails): EventDetails {
  const { firstName = '', lastName = '' } = customer.load() ?? {}
  const isHostKnown = needsDetails(store) && store.hasHostName
  return {
    ...(isHostKnown && { hostName: `${firstName} ${lastName}`.trim() }),
    ...filled(plannedDetails(eventPlan.state.hospitalityDetails)),
    ...filled(known),
  }
}

const filled = (event: EventDetails): EventDetails =>
  Object.fromEntries(
    Object.entries(event).filter(([, value]) => (typeof value === 'string' ? value.trim() : value)),
  )

/** What a planned event says to the form of its order. Some of it may be empty. */
function plannedDetails(plan: HospitalityDetails | null): EventDetails {
  if (!plan) return {}
  const momentOf = (clock: string) => timeOfField(`${plan.date}T${clock}`)
  return {
    name: plan.name,
    hostName: plan.hostName,
    guestCount: plan.numberOfPeople,
    startTime: momentOf(plan.startTime),
    endTime: momentOf(plan.endTime),
  }
}
