import { loadScript } from '../../src/foundation/loadScript'
import { openFrame } from '../../src/platform/browser/openFrame'
import { settings } from '../settings'
import { drawButtonPage, written } from './buttonPage'

interface FrameMessage {
  type: number
  data?: { errors?: { message: string }[]; height?: number; paymentKeys?: string[] } | null
}

const ERRORS = 1
const HEIGHT = 2
const KEYS = 3

const USED_UP = 'Unable to generate payment key: Reached maximum attempts.'

interface WalletButton {
  /** Name of the wallet, as people read it. */
  name: string
  /** True: the provider's frame itself is heard, too; else only its script on this page is. */
  hearsFrame: boolean
}

/** Shows the button that the provider has sent, and hands the app what it gives. */
export function showFreedompayButton({ hearsFrame, name }: WalletButton): void {
  const { answer, input, place } = drawButtonPage('fpApWall')

  async function hear(message: unknown): Promise<void> {
    const { data, type } = (message ?? {}) as FrameMessage
    if (type === HEIGHT) place.querySelector('iframe')?.setAttribute('height', String(Number(data?.height)))
    if (type === KEYS && data) await answer(written(data))
    if (type !== ERRORS) return
    for (const error of data?.errors ?? [])
      // The app begins anew, with a fresh button.
      if (error.message === USED_UP) await answer({ reloadFrame: 'True' })
      else tellError()
  }
  const tellError = () => alert(`There was an error using ${name} for this payment`)

  addEventListener('message', ({ data, origin }) => {
    if (origin === location.origin) void hear(data)
  })
  const content = {
    markup: input('myframe'),
    host: settings.freedompayHost,
    title: name,
    isSilent: !hearsFrame,
  }
  const { isReady } = openFrame(place, content, (message) => void (hearsFrame && hear(message)), loadScript)
  isReady.catch(tellError)
}
