import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { selectedLevel, type MenuItemData } from '../../catalogue/items/menuItemData'
import type { TextValues } from '../../foundation/texts/fill'
import { stockOf } from '../../ordering/cart/quantity'
import type { DailyLimit } from '../choosing/amount'
import { HEAVIEST } from '../choosing/scaleLabel'
import { isIncomplete, isSizeMissing, isSoldOut, isTooFew } from '../choosing/missing'

/** What the checks look at beside the choices. */
export interface Circumstances {
  /** Units of the chosen size in the basket. */
  inCart: number
  dailyLimit: DailyLimit | null
  /** True: the menu still has the chosen size. */
  isOnMenu: boolean
  /** True: the store isn't open for its first orders yet. */
  isComingSoon: boolean
  /** True: the order is to be brought, and the store brings none. */
  isOutOfReach: boolean
  /** Whether people may take the dish off the shelf now. */
  shelf: ShelfOffer
}

export type ShelfOffer = 'offered' | 'harmful' | 'closed'

/** A check. The result is the values for the text about what is wrong; null: the dish passes. */
type Test = (data: MenuItemData, around: Circumstances) => TextValues | null

/** The most and the fewest letters of the instructions for a dish. */
export const LONGEST_INSTRUCTIONS = 255
const SHORTEST_INSTRUCTIONS = 2

const when = (isWrong: boolean, values: TextValues = {}): TextValues | null => (isWrong ? values : null)

/** The checks, in the order in which people are told of them. */
const tests = {
  harmful: (_data, { shelf }) => when(shelf === 'harmful'),
  closed: ({ menuItem }, { shelf }) => when(shelf === 'closed', { item: menuItem.name }),
  choices: (data) => when(isIncomplete(data)),
  soldOut: (data) => when(isSoldOut(data), { name: data.menuItem.name }),
  size: (data) => when(isSizeMissing(data)),
  menu: (data, { isOnMenu }) => when(!selectedLevel(data) || !isOnMenu, { items: data.menuItem.name }),
  minimum: ({ menuItem, selectedQuantity }, { inCart }) =>
    when(inCart + selectedQuantity < (menuItem.minQuantity ?? 0)),
  maximum: ({ menuItem, selectedQuantity }, { inCart }) =>
    when(inCart + selectedQuantity > (menuItem.maxQuantity || Infinity), { number: menuItem.maxQuantity }),
  stock(data, { inCart }) {
    const level = selectedLevel(data)
    const stock = level ? stockOf(level) : Infinity
    return when(inCart + data.selectedQuantity > stock, { number: stock })
  },
  dailyLimit: ({ selectedQuantity }, { dailyLimit }) =>
    when(!!dailyLimit && dailyLimit.taken + selectedQuantity > dailyLimit.max),
  tooLong: ({ menuItemInstructions }) =>
    when(menuItemInstructions.trim().length > LONGEST_INSTRUCTIONS, { max: LONGEST_INSTRUCTIONS }),
  tooShort: ({ menuItem, menuItemInstructions }) =>
    when(
      !!menuItem.hasHospitalityRequestsEnabled && menuItemInstructions.trim().length < SHORTEST_INSTRUCTIONS,
      {
        min: SHORTEST_INSTRUCTIONS,
      },
    ),
  tooFew(data) {
    const choice = data.choices.find((one) => isTooFew(data, one))
    return choice ? limitsOf(choice) : null
  },
  comingSoon: (_data, { isComingSoon }) => when(isComingSoon),
  outOfReach: (_data, { isOutOfReach }) => when(isOutOfReach),
  unweighed: ({ menuItem, weightInGrams }) => when(menuItem.priceByWeight && !weightInGrams),
  misweighed({ menuItem, weightInGrams }) {
    const weight = Math.round(weightInGrams / menuItem.weightRate / 10) / 100
    const unit = menuItem.menuItemLevels[0]?.netWeightUnit ?? ''
    return when(menuItem.priceByWeight && (weightInGrams < 0 || weightInGrams > HEAVIEST), {
      weight: `${weight} ${unit}`.trim(),
    })
  },
} satisfies Record<string, Test>

export type Check = keyof typeof tests

export interface ItemRefusal {
  check: Check
  values: TextValues
}

/** The first of the wanted checks that a dish doesn't pass. */
export function refusalOf(
  data: MenuItemData,
  around: Circumstances,
  wanted: readonly Check[],
): ItemRefusal | null {
  for (const check of Object.keys(tests) as Check[]) {
    const values = wanted.includes(check) ? tests[check](data, around) : null
    if (values) return { check, values }
  }
  return null
}

/** The values for the text about a group with too few modifiers. */
export const limitsOf = ({ group }: ChoiceGroup): TextValues => ({
  modifier_group: group.name,
  minimum_quantity: group.minLimit,
  maximum_quantity: group.maxLimit,
})
