import './buttonPage.css'
import type { CloudRecord } from '../../src/platform/platform'
import { settings } from '../settings'
import { answerPath } from './answerPath'
import { answerAt } from './answerApp'

/** Names of payments, which providers choose as they like. */
const paymentName = /^[^/]+$/

export interface ButtonPage {
  /** A value that the app has handed to the page; empty for none. */
  input: (name: string) => string
  /** The element that takes the button. */
  place: HTMLElement
  /** Writes the answer into the cloud document that the app reads, and closes the page where it may close itself. */
  answer: (record: CloudRecord) => Promise<void>
}

const content = (wallet: string) => `
  <h1>Tap the ${wallet} button.</h1>
  <p>Follow the on-screen instructions for safe and secure payments.</p>
  <p><span id="label">Amount to Pay</span> <span id="value"></span></p>
  <div id="button"></div>
  <img id="logo" alt="" />`

/** Content of a page that was reloaded: nothing of a payment is kept here. */
const lost = `
  <h1>Go back to the app.</h1>
  <p>This page can't be used a second time. If you haven't paid yet, press pay again in the app.</p>`

/** Shows the amount, and makes room for the button of the wallet that gives the page its title. */
export function drawButtonPage(collection: string): ButtonPage {
  // Earlier versions of the app hand over their values after a "?".
  const told = (location.hash || location.search).slice(1)
  // The values leave the address at once.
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

/** The answer's fields, as the app reads them. */
export const written = (result: unknown): { paymentKeyData: string } => ({
  paymentKeyData: encodeURIComponent(JSON.stringify(result)),
})
