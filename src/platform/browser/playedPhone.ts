/*
 * Chooses which phone, if any, the browser plays, and puts together the abilities that such a
 * phone would have. The choice goes from the address into session storage and is read back from
 * there, so it outlasts pages whose address doesn't name it. The payment sheets all ask through
 * the same dialog, and each wraps the resulting token in the shape that its own interface wants.
 * Without a known phone, the plain web set is returned.
 */
import { APPLE_PAY_READY } from '../abilities/payments'
import type {
  ApplePay,
  Dialogs,
  FreedompayApplePay,
  FreedompayGooglePay,
  GooglePay,
  JudopayApplePay,
  Platform,
  WalletSheets,
} from '../platform'
import { noBluetooth } from './bluetooth'
import { playedChat } from './playedChat'
import { noKits, playedKits } from './playedKits'
import { playedPrinters } from './playedPrinters'
import { noSupportChat } from './supportChat'

type Played = Pick<Platform, 'bluetooth' | 'name' | 'paymentKits' | 'supportChat' | 'walletSheets'>

/**
 * Names both the parameter in the address and the entry in session storage.
 */
const KEY = 'phone'
/**
 * Spread before the played phone's own sheets, so that each kind the phone lacks stays null.
 */
const noSheets: WalletSheets = {
  applePay: null,
  googlePay: null,
  judopay: null,
  freedompayApple: null,
  freedompayGoogle: null,
}

/**
 * The phone that a browser plays for people who look at a demonstration: `?phone=ios` or `android` in the address. The
 * tab remembers it until `?phone=web`. What it prints goes to the demonstration's `backend`.
 */
export function playedPhone(dialogs: Dialogs, backend: string): Played {
  const wanted = new URLSearchParams(location.search).get(KEY)
  // "web" is stored like any other value. It replaces the phone remembered before, and the check
  // below then finds neither "ios" nor "android".
  if (wanted) sessionStorage.setItem(KEY, wanted)
  const name = sessionStorage.getItem(KEY)
  if (name !== 'ios' && name !== 'android') return noPhone()
  // Adds a listener to the document that is never taken off, so this function should run once for
  // each page load.
  if (name === 'android') playBackButton()
  const sheets =
    name === 'ios'
      ? {
          applePay: playedApplePay(dialogs),
          judopay: playedJudopay(dialogs),
          freedompayApple: playedFreedompayApple(dialogs),
        }
      : { googlePay: playedGooglePay(dialogs), freedompayGoogle: playedFreedompayGoogle(dialogs) }
  return {
    name,
    bluetooth: playedPrinters(`${backend}/pages/printer`),
    paymentKits: playedKits(dialogs, name),
    supportChat: playedChat(),
    walletSheets: { ...noSheets, ...sheets },
  }
}

export const noPhone = (): Played => ({
  name: 'web',
  bluetooth: noBluetooth(),
  paymentKits: noKits,
  supportChat: noSupportChat(),
  walletSheets: noSheets,
})

/** Plays the phone's back button by the key Backspace, except where people type. */
function playBackButton(): void {
  document.addEventListener('keydown', ({ key, target }) => {
    // The target may be the document itself, which has no `closest`; that counts as not typing.
    const isTyping = target instanceof Element && target.closest('input, textarea')
    // The event that Cordova sends for the hardware button.
    if (key === 'Backspace' && !isTyping) document.dispatchEvent(new Event('backbutton'))
  })
}

/** Asks whether to pay, and gives a token. The demonstration's bank refuses one that has `refused` in it. */
async function askToPay(dialogs: Dialogs, title: string, message: string): Promise<string> {
  const buttons = [
    { text: 'Cancel', answer: '', role: 'cancel' as const },
    { text: 'Refuse', answer: 'refused' },
    { text: 'Pay', answer: 'paid' },
  ]
  const answer = await dialogs.alert({ title, message, buttons })
  if (!answer) throw new Error(`${title} was closed`)
  return `${answer}_${crypto.randomUUID()}`
}

const playedApplePay = (dialogs: Dialogs): ApplePay => ({
  setPublishableKey: async () => {},
  canMakePayments: async () => APPLE_PAY_READY,
  async makePaymentRequest({ currencyCode, items }) {
    // The items count by position: the amount comes from the first, the name from the second.
    const [total, merchant] = items
    const message = `${merchant?.label}: ${currencyCode} ${total?.amount.toFixed(2)}`
    return { paymentMethod: `pm_apple_${await askToPay(dialogs, 'Apple Pay', message)}` }
  },
  completeLastTransaction: async () => {},
})

const playedJudopay = (dialogs: Dialogs): JudopayApplePay => ({
  canMakePayments: async () => true,
  async makePaymentRequest({ amount, currencyCode, items }) {
    const receiptId = await askToPay(dialogs, 'Apple Pay', `${items[1]?.label}: ${currencyCode} ${amount}`)
    // Here the sheet itself fails on a refusal, while the other sheets hand the token on and leave
    // the refusal to the bank. The test works on the start of the text because nothing has been
    // put before the answer yet.
    if (receiptId.startsWith('refused')) throw new Error('The bank has refused')
    return { receiptId, cardScheme: 'Visa', cardLastFour: '4242' }
  },
  completeLastTransaction: async () => {},
})

const playedFreedompayApple = (dialogs: Dialogs): FreedompayApplePay => ({
  // Resolves without a value: that it doesn't reject is the whole answer.
  canMakePayments: async () => {},
  async makePaymentRequest({ currencyCode, items }) {
    const message = `${items[1]?.label}: ${currencyCode} ${items[0]?.amount.toFixed(2)}`
    return {
      paymentData: await askToPay(dialogs, 'Apple Pay', message),
      paymentMethodNetwork: 'Visa',
      paymentMethodDisplayName: 'Visa 4242',
      billingNameFirst: 'Iris',
      billingNameLast: 'Thorne',
      billingPostalCode: 'OX2 0LA',
      billingAddressStreet: '8 Weir Lane',
    }
  },
  completeLastTransaction: async () => {},
})

const playedFreedompayGoogle = (dialogs: Dialogs): FreedompayGooglePay => ({
  canMakePayments: async () => {},
  async makePaymentRequest({ amount, currencyCode }) {
    const tokenizationData = { token: await askToPay(dialogs, 'Google Pay', `${currencyCode} ${amount}`) }
    // The result is a JSON text and not an object, with the token two levels down, under
    // `paymentMethodData.tokenizationData`.
    return JSON.stringify({ paymentMethodData: { tokenizationData, info: { cardNetwork: 'VISA' } } })
  },
})

const playedGooglePay = (dialogs: Dialogs): GooglePay => ({
  setKey: async () => {},
  isReadyToPay: async () => true,
  async requestPayment(amount, currencyCode) {
    // A payment gives `tok_google_paid_` and the UUID, so the word that the bank looks for stays
    // inside the longer token.
    return `tok_google_${await askToPay(dialogs, 'Google Pay', `${currencyCode} ${amount}`)}`
  },
  // The button is returned without a place in the page: the caller has to put it there.
  createButton(tap) {
    const button = document.createElement('button')
    button.textContent = 'Pay with Google Pay'
    button.style.cssText =
      'width: 100%; min-height: 5.4rem; border-radius: 1.6rem; font-weight: 800; color: white; background: black'
    button.addEventListener('click', tap)
    return button
  },
})
