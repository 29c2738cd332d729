import { shallowReactive } from 'vue'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { KnownOrder } from '../../orders/latest/KnownOrdersService'
import { waitsInLocker, type Door } from '../../ordering/lockers/orderDoors'
import { serverTime } from '../../orders/tracking/countdown'
import LidCheckSheet from './LidCheckSheet.vue'

const CLOCK = 5_000

/** Opens the locker in which an order waits, or the robot that has brought it. */
export class OrderDoorsCtrl {
  readonly busy = new Busy<Door>()
  readonly state = shallowReactive({
    now: Date.now(),
    /** Why the last try failed. */
    problem: '',
    /** True: the customer has taken the order, and the robot may go. */
    hasOrder: false,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly order: () => KnownOrder,
  ) {
    life.every(CLOCK, () => (this.state.now = Date.now()))
  }

  /** Whether the locker opens by the server's clock: that of the phone may be wrong. */
  get isLockerReady(): boolean {
    const order = this.order()
    return waitsInLocker(order.trade, serverTime(order, this.state.now))
  }

  async openLocker(): Promise<void> {
    const { notices, penguinLockers, texts } = this.use
    this.state.now = Date.now()
    const refuse = () => notices.alert(texts.t('LOCKER_WAIT_PROPER_TIME_MESSAGE'), texts.t('UNAVAILABLE'))
    if (this.isLockerReady) await this.openDoor('locker', (id) => penguinLockers.openLocker(id))
    else await this.busy.run(refuse)
  }

  async openSlot(): Promise<void> {
    await this.openDoor('slot', (id) => this.use.redspot.openSlot(id))
  }

  async openLid(): Promise<void> {
    const { kiwi, platform } = this.use
    const { id } = this.order().trade
    const closes = await this.open('lid', () => kiwi.openLid(id), 'COULD_NOT_OPEN_LID')
    if (!closes) return
    const askForOrder = () => platform.windows.open(LidCheckSheet, { closes }, { dismissible: false })
    this.state.hasOrder = (await this.life.openOne(askForOrder)) ?? false
    // The lid closes by itself otherwise.
    if (this.state.hasOrder) void kiwi.closeLid(id)
  }

  /** Asks before the lid opens, for those who can't slide, or touched it by mistake. */
  async confirmLid(): Promise<void> {
    const { notices, texts } = this.use
    const question = texts.question('OPEN_LID')
    const order = `${texts.t('ORDER')} #${this.order().trade.id}`
    if (await this.busy.run(() => notices.confirm(question, order))) await this.openLid()
  }

  private async openDoor(door: Door, ask: (tradeId: number) => Promise<true>): Promise<void> {
    const { notices, texts } = this.use
    const isOpen = await this.open(door, () => ask(this.order().trade.id), 'COULD_NOT_OPEN_LOCKER')
    if (isOpen) void notices.alert(texts.t('LOCKER_OPENED'), texts.t('SUCCESS'))
  }

  /** Opens a door. Undefined: it stayed shut, which the person has been told. */
  private open<Answer>(door: Door, ask: () => Promise<Answer>, title: TextKey): Promise<Answer | undefined> {
    return this.busy.run(async () => {
      this.state.problem = ''
      try {
        return await ask()
      } catch (refusal) {
        if (!(refusal instanceof AccountChanged)) this.state.problem = this.use.notices.adviceOn(refusal)
        this.use.notices.tellFailure(title, refusal)
        return undefined
      }
    }, door)
  }
}
