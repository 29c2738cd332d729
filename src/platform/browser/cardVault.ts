/*
 * Loads the card provider's library, draws its fields into a place on the page, and hands back a
 * form that works on them. While the form is open, `watchBankFrame` tells the library when the
 * bank has finished asking, so whoever opens a form must call `destroy` to end that watch.
 */
import { onFirstUse } from '../onFirstUse'
import type { CardCheck, CardVault } from '../platform'
import { within } from '../within'
import { watchBankFrame } from './bankFrame'

/** The part of the provider's library that the app needs. */
interface Library {
  createCardDetails(place: string, look: object): unknown
  invokePreauth(reference: string, request: object): Promise<CardCheck>
}

type MakeLibrary = new (token: string, isSandbox: boolean) => Library

const LOADING_LIMIT = 20_000

/** Nothing of the provider is loaded before somebody adds a card. */
export function browserCardVault(loadLibrary: () => Promise<void>): CardVault {
  const load = onFirstUse(() => within(LOADING_LIMIT, loadLibrary()))
  return {
    async open({ isSandbox, token }, place, look) {
      await load()
      // The global is read only after loading, since the provider's script puts it there.
      const { JudoPay } = globalThis as unknown as { JudoPay: MakeLibrary }
      const library = new JudoPay(token, isSandbox)
      library.createCardDetails(place, look)
      const stop = watchBankFrame(window)
      return {
        preauthorise: (reference, request) => library.invokePreauth(reference, request),
        destroy() {
          stop()
          // Only the fields go; the place itself stays.
          document.getElementById(place)?.replaceChildren()
        },
      }
    },
  }
}
