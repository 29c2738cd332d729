import './buttonPage.css'
import type { CloudRecord } from '../../src/platform/platform'
import { settings } from '../settings'
import { answerPath } from './answerPath'
import { answerAt } from './answerApp'

/** Providers name their payments as they like. */
const paymentName = /^[^/]+$/

export interface ButtonPage {
  /** What the app has told. Empty: nothing. */
  input: (name: string) => string
  /** Where the button goes. */
  place: HTMLElement
  /** Writes into the cloud document from which the app reads. Then the page is over, if only it may close itself. */
  answer: (record: CloudRecord) => Promise<void>
}

const content = (wallet: string) => `
  <h1>Tap the ${wallet} button.</h1>
  <p>Follow the on-screen instructions for safe and secure payments.</p>
  <p><span id="label">Amount to Pay</span> <span id="value"></span></p>
  <div id="button"></div>
  <img id="logo" alt="" />`

/** Nothing of a payment is kept here, so a page that was reloaded knows none. */
const lost = `
  <h1>Go back to the app.</h1>
  <p>This page can't be used a second time. If you haven't paid yet, press pay again in the app.</p>`

/** Shows the amount, and makes room for the button of the wallet that gives the page its title. */
export function openButtonPage(collection: string): ButtonPage {
  // Earlier versions of the app tell it after a "?".
  const told = (location.hash || location.search).slice(1)
  // It leaves the address at once.
  history.replaceState(null, '', location.pathname)
  document.body.innerHTML = lost
  const path = answerPath(told, collection, paymentName)
  document.body.innerHTML = content(document.title)
  const inputs = new URLSearchParams(told)
  const input = (name: string) => inputs.get(name) ?? ''
  const show = (id: string, text: string) => {
    document.getElementById(id)!.textContent = text
  }
  if (input('translatedText')) show('label', input('translatedText'))
  show('value', input('currencySymbol') + input('totalValue'))
  document.querySelector<HTMLImageElement>('#logo')!.src = settings.logo
  const write = answerAt(path)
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
