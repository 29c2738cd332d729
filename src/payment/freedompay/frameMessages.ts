import { aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'

interface FrameError {
  message: string
  /** The field that it is about, or `3d secure`. */
  emittedBy: string
}

/** What the provider's frame has to say. */
export type FrameMessage =
  | { errors: FrameError[] }
  /** Of its content, in pixels. */
  | { height: number }
  /** They stand for the card: the backend opens it with them. */
  | { paymentKeys: string[] }
  /** Somebody wants to read `terms` or `privacy`. */
  | { id: string }
  /** What the card's bank has decided; null: the payment may go on. */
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

/** Null: nothing that matters here. */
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
