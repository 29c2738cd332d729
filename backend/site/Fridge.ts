import type { Account } from './accounts'

type Step = 'hold' | 'unlock' | 'receipt'
type Mishap = 'refused' | 'silent'

/** One purchase, from the amount on hold to the shut door. */
export interface FridgeVisit {
  id: number
  account: Account
  usesAllowance: boolean
  /** Id of the amount on hold. */
  chargeId: string
  /** Ids of the dishes that were taken. */
  taken: number[]
  isOpen: boolean
  /** Resolves when the door is shut. */
  isShut: Promise<void>
  shut: () => void
}

/** The vending fridge on the fourth floor: a card opens it, and it tells what was taken. */
export class Fridge {
  readonly storeId = 17
  /** Code on its door. */
  readonly code = 'FRIDGE-4'
  readonly visits: FridgeVisit[] = []
  /** Mishaps of the next purchase. */
  readonly mishaps = new Map<Step, Mishap>()

  hold(account: Account, usesAllowance: boolean): FridgeVisit {
    let shut = () => {}
    const isShut = new Promise<void>((resolve) => (shut = resolve))
    const id = this.visits.length + 1
    const visit = { id, account, usesAllowance, chargeId: '', taken: [], isOpen: false, isShut, shut }
    this.visits.push(visit)
    return visit
  }

  visitOf({ customer }: Account, id: unknown): FridgeVisit | undefined {
    return this.visits.find((visit) => visit.id === Number(id) && visit.account.customer.id === customer.id)
  }

  get open(): FridgeVisit | undefined {
    return this.visits.find(({ isOpen }) => isOpen)
  }

  mishap(step: Step): Mishap | undefined {
    const next = this.mishaps.get(step)
    this.mishaps.delete(step)
    return next
  }
}
