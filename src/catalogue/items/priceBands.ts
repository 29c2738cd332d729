import type { Modifier, ModifierGroup, PriceBand } from '../records/modifiers'

interface ModifierPrices {
  /** Price of the last chosen unit; before the first one, what that will cost. */
  nextItemPrice: number
  currentTotalPrice: number
}

interface ModifierGroupPrices {
  /** Price of the next unit; 0 once every band is used. */
  nextItemPrice: number
  currentTotalPrice: number
  quantity: number
  /** True once the chosen units have used up every band. */
  limitReached: boolean
}

interface Walk {
  total: number
  lastPrice: number
  /** Band of the next unit, if one is left. */
  nextBand: PriceBand | undefined
}

/** Prices units one after the other. Past the last band a unit costs its own price. */
function walkBands(bands: readonly PriceBand[], ownPrices: readonly number[]): Walk {
  let band = 0
  let total = 0
  let lastPrice = bands[0]?.price ?? 0
  for (const [index, ownPrice] of ownPrices.entries()) {
    lastPrice = bands[band]?.price ?? ownPrice
    total += lastPrice
    if (bands[band]?.endQuantity === index + 1) band++
  }
  return { total, lastPrice, nextBand: bands[band] }
}

const unitsOf = (price: number, units: number): number[] => Array.from({ length: units }, () => price)

/** The price of one modifier's units by its own bands. */
export function calculateModifierPrices(
  { price, priceBands }: Pick<Modifier, 'price' | 'priceBands'>,
  units: number,
): ModifierPrices {
  if (!priceBands.length) return { nextItemPrice: price, currentTotalPrice: price * units }
  const { total, lastPrice } = walkBands(priceBands, unitsOf(price, units))
  return { nextItemPrice: lastPrice, currentTotalPrice: total }
}

/** The price of all units of a group by the group's bands. The dearest modifiers take the first bands. */
export function calculateModifierGroupPrices(
  { priceBands }: Pick<ModifierGroup, 'priceBands'>,
  chosen: readonly { modifier: Pick<Modifier, 'price'>; quantity: number }[],
): ModifierGroupPrices {
  if (!priceBands.length) return { nextItemPrice: 0, currentTotalPrice: 0, quantity: 0, limitReached: false }
  const ownPrices = chosen
    .toSorted((a, b) => b.modifier.price - a.modifier.price)
    .flatMap(({ modifier, quantity }) => unitsOf(modifier.price, quantity))
  const { total, nextBand } = walkBands(priceBands, ownPrices)
  return {
    nextItemPrice: nextBand?.price ?? 0,
    currentTotalPrice: total,
    quantity: ownPrices.length,
    limitReached: !nextBand,
  }
}
