/** The parts of the text by which the backend describes a line. Empty: none. */
export interface LineText {
  readonly name: string
  /** The chosen modifiers. */
  readonly options: string
  readonly instructions: string
  readonly recipient: string
}

const PARTS = /^(?:\S* )?(.*?)(?:: (.*?))?(?: - Special Instructions:(.*?))?(?: - Recipient Name:(.*))?$/s

/** Takes `2 Latte: Oat milk - Special Instructions: extra hot - Recipient Name: Ana` apart. */
export function splitDescription(text: string): LineText {
  const [name = '', options = '', instructions = '', recipient = ''] = (PARTS.exec(text) ?? [])
    .slice(1)
    .map((part: string | undefined) => part?.trim())
  return { name, options, instructions, recipient }
}
