import { getTimes, sumOf } from '../../src/foundation/values/lists'
import type { CartFee } from '../../src/ordering/prices/backendCart'
import type { TillRules } from '../site/tills'
import type { PricedLine } from './lines'

interface Reasons {
  till: TillRules
  /** Number of dishes of the points scheme that the customer's rewards pay. */
  rewards: number
  /** Ids of dishes of which customers get one with their first order. */
  firstOrderItems: readonly number[]
}

export interface Gifts {
  freeItems: CartFee[]
  rewardsUsed: number
  /** Units that are still to be paid, by the place of their line. */
  open: number[]
}

/** Dishes that cost nothing, of the units that are in no deal. The dearest ones are given first. */
export function gifts(lines: readonly PricedLine[], free: readonly number[], reasons: Reasons): Gifts {
  const open = [...free]
  const freeItems: CartFee[] = []
  const { onTheHouse } = reasons.till

  const give = (most: number, fits: (line: PricedLine) => boolean) => {
    const units = lines
      .flatMap((line, at) => (fits(line) ? getTimes(0, open[at]).map(() => ({ line, at })) : []))
      .toSorted((a, b) => b.line.unitPrice - a.line.unitPrice)
    for (const { line, at } of units.slice(0, most)) {
      open[at]! -= 1
      freeItems.push({ description: line.size?.dish.name ?? '', price: line.unitPrice })
    }
  }
  if (onTheHouse) {
    const beside = lines.filter(({ size }) => size?.part.name === onTheHouse.beside)
    give(
      sumOf(beside, ({ quantity }) => quantity),
      ({ size }) => size?.dish.name === onTheHouse.dish,
    )
  }
  give(1, ({ size }) => reasons.firstOrderItems.includes(size?.dish.id ?? 0))
  const others = freeItems.length
  give(reasons.rewards, ({ size }) => size?.dish.loyalty ?? false)
  return { freeItems, open, rewardsUsed: freeItems.length - others }
}
