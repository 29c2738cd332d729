/** The parts of the text of a meal deal's item. */
export interface MealDealItemText {
  nameDescription: string
  /** Empty: none. */
  modifierDescription: string
  recipientNameDescription?: string
}

const INSTRUCTIONS = ' - Special Instructions:'
const RECIPIENT = ' - Recipient Name:'

/** Splits a text such as `1 Wrap: Salsa, Corn - Special Instructions: no salt - Recipient Name: Ana`. */
export function splitMealDealItem(text: string): MealDealItemText {
  const find = (marker: string) => (text.includes(marker) ? text.indexOf(marker) : text.length)
  const [choices, recipient] = [find(':'), find(RECIPIENT)]
  const end = Math.min(find(INSTRUCTIONS), recipient)
  return {
    nameDescription: text.slice(text.indexOf(' ') + 1, Math.min(choices, end)),
    modifierDescription: text.slice(choices + 2, end),
    ...(recipient < text.length && { recipientNameDescription: text.slice(recipient + RECIPIENT.length) }),
  }
}
