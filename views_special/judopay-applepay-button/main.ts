import { loadScript } from '../../src/foundation/loadScript'
import { settings } from '../settings'
import { drawButtonPage, written } from '../shared/buttonPage'

type Pay = (reference: string, configuration: object) => Promise<unknown>

/** The part of Judopay's library that Apple Pay needs. */
interface Library {
  createCardDetails(place: string): unknown
  createApplePayButton(
    look: { height: number; width: number; language: string; style: string },
    tapped: () => void,
  ): HTMLElement
  invokeApplePayPayment: Pay
  invokeApplePayPreauth: Pay
}

type MakeLibrary = new (token: string, isSandbox: boolean) => Library

async function start(): Promise<void> {
  const { answer, input, place } = drawButtonPage('jpApWall')
  const request = JSON.parse(input('payConfig')) as { amount: number }
  const configuration = { ...request, amount: String(request.amount) }
  await loadScript(settings.judopayLibrary)
  const { JudoPay } = globalThis as unknown as { JudoPay: MakeLibrary }
  const library = new JudoPay(input('judoApiToken'), input('isSandbox') === 'true')
  // Judopay wants a place for a card, though nobody is asked for one here.
  const card = Object.assign(document.createElement('div'), { id: 'card', hidden: true })
  document.body.append(card)
  library.createCardDetails(card.id)

  /** Pays, and tells the app whatever comes of it. After a sheet that was closed, people can tap again. */
  async function pay(): Promise<void> {
    const reference = input('refereceString')
    const paying =
      input('transType') === 'pay'
        ? library.invokeApplePayPayment(reference, configuration)
        : library.invokeApplePayPreauth(reference, configuration)
    await answer(written(await paying))
  }
  const look = { height: 60, width: 200, language: 'EN', style: 'black' }
  const button = library.createApplePayButton(look, () => {
    pay().catch(() => console.info('Nothing was paid'))
  })
  place.replaceChildren(button)
}

void start()
