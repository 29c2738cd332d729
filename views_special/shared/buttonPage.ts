import './buttonPage.css'
import type { CloudRecord } from '../../src/platform/platform'
import { settings } from '../settings'
import { answerPath } from './answerPath'
import { answerAt } from './answerApp'

/** Providers name their payments as they like; nobody can guess the name. */
const paymentName = /^[\w.=-]{16,200}$/

export interface ButtonPage {
  /** What the app has told. Empty: nothing. */
  input: (name: string) => string
  /** Where the button goes. */
  place: HTMLElement
  /** Writes into the cloud document from which the app reads. Then the page is over, if only it may close itself. */
  answer: (record: CloudRecord) => Promise<void>
}

/** Shows the amount of a page with a wallet's button. What the app told it leaves the address at once. */
export function openButtonPage(collection: string): ButtonPage {
  const told = location.hash.slice(1)
  history.replaceState(null, '', location.pathname)
  const inputs = new URLSearchParams(told)
  const input = (name: string) => inputs.get(name) ?? ''
  const show = (id: string, text: string) => {
    document.getElementById(id)!.textContent = text
  }
  if (input('translatedText')) show('label', input('translatedText'))
  show('value', input('currencySymbol') + input('totalValue'))
  document.querySelector<HTMLImageElement>('#logo')!.src = settings.logo
  const write = answerAt(answerPath(told, collection, paymentName))
  return {
    input,
    place: document.getElementById('button')!,
    async answer(record) {
      await write(record)
      window.close()
    },
  }
}

/** As the app reads a result. */
export const written = (result: unknown): { paymentKeyData: string } => ({
  paymentKeyData: encodeURIComponent(JSON.stringify(result)),
})
