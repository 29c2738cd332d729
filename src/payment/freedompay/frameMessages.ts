import { aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'

interface FrameError {
  message: string
  /** Name of the field with the error, or `3d secure`. */
  emittedBy: string
}

/** A message from the provider's frame. */
export type FrameMessage =
  | { errors: FrameError[] }
  /** Height of the frame's content, in pixels. */
  | { height: number }
  /** Keys that stand for the card: the backend opens it with them. */
  | { paymentKeys: string[] }
  /** Name of a link that somebody has tapped: `terms` or `privacy`. */
  | { id: string }
  /** The decision of the card's bank; null: the payment may go on. */
  | { refusal: string | null }

const readers = {
  1: recordOf<{ errors: FrameError[] }>({
    errors: listOf(recordOf<FrameError>(each(aText, 'message', 'emittedBy'))),
  }),
  2: recordOf<{ height: number }>({ height: aNumber }),
  3: recordOf<{ paymentKeys: string[] }>({ paymentKeys: listOf(aText) }),
  15: recordOf<{ id: string }>({ id: aText }),
}

const BANK = 16

/** The message in what a frame has sent; null: nothing that matters here. */
export function readFrameMessage(sent: unknown): FrameMessage | null {
  const { data, type } = recordOf<{ type: number; data?: unknown }>({ type: aNumber }).read(sent) ?? {}
  if (type === BANK) return { refusal: refusalOf(data) }
  return (readers[type as keyof typeof readers]?.read(data) as FrameMessage | undefined) ?? null
}

/** The bank's flag, however deep it lies; empty: there is none. */
function findEciFlag(value: unknown): string {
  if (typeof value !== 'object' || value === null) return ''
  for (const [name, part] of Object.entries(value)) {
    const isFlag = !Array.isArray(value) && name.toLowerCase() === 'eciflag' && typeof part !== 'object'
    const found = isFlag ? String(part ?? '') : findEciFlag(part)
    if (found) return found
  }
  return ''
}

function refusalOf(data: unknown): string | null {
  const flag = findEciFlag(data)
  if (['', '02', '05'].includes(flag)) return null
  return ['01', '06'].includes(flag)
    ? '3DS Authentication attempt not fully complete'
    : `3DS authentication attempt failed. Code - ${flag}`
}
