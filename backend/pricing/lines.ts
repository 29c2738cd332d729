import { calculateModifierGroupPrices, calculateModifierPrices } from '../../src/catalogue/items/priceBands'
import type { ModifierObject } from '../../src/catalogue/records/modifiers'
import { relabelled } from '../../src/foundation/texts/relabel'
import { sumOf } from '../../src/foundation/values/lists'
import type { SentLine } from '../../src/ordering/cart/cartLine'
import type { Kitchen, SizeOnMenu } from './kitchen'

/** A line as phones send it. Any field may be missing: it comes from outside. */
export type ReceivedLine = Partial<SentLine>

export interface PricedLine {
  sent: SentLine
  /** Size on the menu; missing when the dish has left it since. */
  size: SizeOnMenu | undefined
  /** Ids of choices that can't be had any more. */
  goneChoices: number[]
  quantity: number
  /** Price of one unit with its choices, without deposits. */
  unitPrice: number
  /** Part of that price for the choices. */
  modifiersPrice: number
  calories: number
  carbonFootprint: number
  /** Name and choices in the customer's language, and in the kitchen's. */
  description: string
  descriptionForMerchant: string
  /** Choices in the kitchen's words. */
  choices: { id: number; name: string; description: string; quantity: number }[]
}

const MOST_UNITS = 999

export function priceLine(received: ReceivedLine, kitchen: Kitchen, language = ''): PricedLine {
  const sent = completed(received)
  const { quantity } = sent
  const size = kitchen.sizes.get(sent.menuItemLevelId)
  const chosen = chosenOf(sent.modifierObjects, kitchen)
  const isGone = (id: number) => kitchen.choices.get(Number(id))?.modifier.hidden ?? !kitchen.choices.has(id)
  const goneChoices = sent.modifierObjects.map(({ modifierId }) => modifierId).filter(isGone)
  if (!size) {
    const nothing = { unitPrice: 0, modifiersPrice: 0, calories: 0, carbonFootprint: 0, choices: [] }
    return { sent, size, quantity, goneChoices, ...nothing, description: '', descriptionForMerchant: '' }
  }
  const { level, dish } = size
  const modifiersPrice = priceOfChoices(chosen)
  const price = dish.priceByWeight ? Math.floor((level.price * sent.weightInGrams) / 1000) : level.price
  const ofChoices = sumOf(chosen, ({ modifier, quantity: units }) => (modifier.calories ?? 0) * units)
  const kcal = (level.energyLevels[0]?.amount ?? 0) + ofChoices
  return {
    sent,
    size,
    quantity,
    goneChoices,
    unitPrice: price + modifiersPrice,
    modifiersPrice,
    calories: kcal * quantity,
    carbonFootprint: level.carbonFootprint * quantity,
    description: descriptionOf(sent, size, chosen, language),
    descriptionForMerchant: descriptionOf(sent, size, chosen),
    choices: chosen.map(({ modifier: { id, name }, quantity: units }) => ({
      id,
      name,
      description: name,
      quantity: units,
    })),
  }
}

/** A line with all its fields. Phones may send anything: what isn't a quantity counts as one. */
function completed(received: ReceivedLine): SentLine {
  const { quantity = 1, weightInGrams = 0 } = received
  return {
    modifiers: {},
    comments: '',
    mealDealId: 0,
    batchId: '',
    isUpsell: false,
    ...received,
    menuItemLevelId: Number(received.menuItemLevelId),
    modifierObjects: received.modifierObjects ?? [],
    quantity: Number.isInteger(quantity) ? Math.min(Math.max(quantity, 1), MOST_UNITS) : 1,
    weightInGrams: weightInGrams > 0 ? weightInGrams : 0,
  }
}

type Chosen = ReturnType<typeof chosenOf>

const chosenOf = (objects: readonly ModifierObject[], { choices }: Kitchen) =>
  objects.flatMap(({ modifierId, quantity }) => {
    const choice = choices.get(Number(modifierId))
    return choice && quantity > 0 ? [{ ...choice, quantity }] : []
  })

/** Price of the choices. A group with bands prices its units together, any other one by one. */
function priceOfChoices(chosen: Chosen): number {
  const groups = new Map(chosen.map(({ group }) => [group.id, group]))
  return sumOf([...groups.values()], ({ id, priceBands = [] }) => {
    const ofGroup = chosen.filter(({ group }) => group.id === id)
    if (priceBands.length) return calculateModifierGroupPrices({ priceBands }, ofGroup).currentTotalPrice
    return sumOf(
      ofGroup,
      ({ modifier: { price, priceBands: bands = [] }, quantity }) =>
        calculateModifierPrices({ price, priceBands: bands }, quantity).currentTotalPrice,
    )
  })
}

/** Text of a line. Phones take it apart again, so its marks are a contract. */
function descriptionOf(
  { quantity, comments, recipientName }: SentLine,
  { dish, level }: SizeOnMenu,
  chosen: Chosen,
  language = '',
): string {
  const nameOf = (record: { name: string }) => relabelled(record, language, ['name']).name
  const name = dish.menuItemLevels.length > 1 ? `${nameOf(dish)} (${nameOf(level)})` : nameOf(dish)
  const names = chosen.map(({ modifier, quantity: units }) =>
    units > 1 ? `${units} x ${nameOf(modifier)}` : nameOf(modifier),
  )
  return [
    `${quantity} ${name}`,
    names.length && `: ${names.join(', ')}`,
    comments && ` - Special Instructions: ${comments}`,
    recipientName && ` - Recipient Name: ${recipientName}`,
  ]
    .filter(Boolean)
    .join('')
}
