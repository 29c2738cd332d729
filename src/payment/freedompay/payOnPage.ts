/*
 * Fetches a wallet button from the backend, shows it on a page in the browser and turns the page's
 * answer into a token for the charge. App and page meet in a cloud document named by the session
 * key, so the content must come first, then the document, then the page. Until there is an answer
 * with a key, each way out gives null and nothing is charged. A used-up button starts the whole
 * course again.
 */
import type { Services } from '../../foundation/services'
import { messageOf } from '../../foundation/http/reply'
import { settledWithin } from '../../foundation/settledWithin'
import { FREEDOMPAY_APPLEPAY_FIREBASE_STORE } from '../../foundation/settings/phoneWallets'
import { aFlag, aText, each, listOf, recordOf } from '../../foundation/values/reader'
import type { CloudRecord } from '../../platform/platform'
import { buttonPageAddress, openButtonPage, PAUSE, tellPageFailure } from '../buttonPages/buttonPage'
import { awaitPageAnswer, pageAnswerIn } from '../buttonPages/pageAnswer'
import {
  getFreedompayApplePayIframeConfigurationCheckout,
  getFreedompayGooglePayIframeConfigurationCheckout,
} from '../iframeConfigurations'
import { logAgreement } from '../methods/payInPhoneSheet'
import type { Charged } from '../orderPayer'
import { amountText } from '../purchase/amounts'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'
import { pause } from '../../platform/pause'

/** Differences between Apple's wallet and Google's. */
const wallets = {
  applePay: {
    configure: getFreedompayApplePayIframeConfigurationCheckout,
    path: 'loadApplePayIFrameContent',
    page: 'freedompay-applepay-button.html',
    token: 'apple',
    failure: {
      title: 'THERE_WAS_AN_ERROR_USING_APPLE_PAY',
      message: 'APPLEPAY_IFRAME_NOT_LOADED',
    },
  },
  googlePay: {
    configure: getFreedompayGooglePayIframeConfigurationCheckout,
    path: 'loadGooglePayIFrameContent',
    page: 'google-pay/freedompay-googlepay-button.html',
    token: 'google',
    failure: {
      title: 'THERE_WAS_AN_ERROR_USING_GOOGLE_PAY',
      message: 'GOOGLEPAY_IFRAME_NOT_LOADED',
    },
  },
} as const

interface ButtonContent {
  success?: boolean
  iframeContent: string
  sessionKey: string
  amount: string
  isoCurrencyCode: string
}

/**
 * `success` may be left out, while the other four have to be texts.
 */
const contentReader = recordOf<ButtonContent>({
  'success?': aFlag,
  ...each(aText, 'iframeContent', 'sessionKey', 'amount', 'isoCurrencyCode'),
})

/** Keys that stand for what somebody has agreed to pay. */
interface AgreedKeys {
  paymentKeys: string[]
  paymentType: string
  attributes?: unknown
}

const keysReader = recordOf<AgreedKeys>({ paymentKeys: listOf(aText), paymentType: aText })

/**
 * The page's answer. `again`: the button was tapped in vain too often, and a fresh one is needed. Null: nothing that
 * pays.
 */
function readAnswer(record: CloudRecord | null): AgreedKeys | 'again' | null {
  // Keys go before the flag: a record with usable keys pays even if it also asks for a reload. The
  // type must match in full, so 'Card' is passed over.
  const keys = keysReader.read(pageAnswerIn(record))
  if (keys?.paymentKeys.length && /^(Apple|Google)Pay$/.test(keys.paymentType)) return keys
  // The flag is the text 'True', not a boolean.
  return record?.reloadFrame === 'True' ? 'again' : null
}

/**
 * Lets people agree to a payment on a page outside the app. Its key comes back, and is charged here: whoever has left
 * pays nothing. Null: they have given up, or were told why it can't be.
 */
export async function payOnPage(use: Services, what: Purchase): Promise<Charged | null> {
  const { accountBackend, build, freedompay, platform } = use
  const { buys, life, method, store } = what
  const wallet = wallets[method as keyof typeof wallets]
  await pause(PAUSE)
  // People may have left during the pause, and so far the backend hasn't been asked for anything.
  if (life.ended) return null
  // The same values are sent for the button and later packed into the token. For credit the spread
  // of `false` adds no `storeId`.
  const configuration = {
    ...wallet.configure(),
    TotalPrice: amountText(use, what),
    CurrencyCode: currencyOf(what).toUpperCase(),
    ...(isOrder(buys) && { storeId: buys.payer.store.id }),
  }
  // Set outside the chain, so that the refusal's words reach `tellPageFailure`. It stays null when
  // the backend did answer, but with content that can't be used.
  let reason: string | null = null
  const content = await accountBackend
    .post(`/freedompay/${wallet.path}`, configuration, contentReader)
    .catch((refusal: unknown) => {
      reason = messageOf(refusal)
      return null
    })
  if (!content?.success || !content.iframeContent || !content.sessionKey) {
    tellPageFailure(use, wallet.failure, reason)
    return null
  }

  const { amount, iframeContent, isoCurrencyCode, sessionKey } = content
  const credentials = await freedompay.credentialsOrNone(isOrder(buys) ? (store?.id ?? null) : null)
  const { FREEDOMPAY_APPLEPAY_URL_FALL_BACK, FREEDOMPAY_GOOGLEPAY_URL_FALL_BACK } = build.settings.hostedPages
  // `||` makes an empty domain fall back as well as a missing one.
  const domain =
    method === 'applePay'
      ? credentials.freedompayApplePayDomain || FREEDOMPAY_APPLEPAY_URL_FALL_BACK
      : credentials.freedompayGooglePayDomain || FREEDOMPAY_GOOGLEPAY_URL_FALL_BACK
  // Both wallets use this collection, whatever its name says.
  const document = `${FREEDOMPAY_APPLEPAY_FIREBASE_STORE}/${sessionKey}`
  // Starts out with values in which `readAnswer` finds nothing, so only a later write by the page
  // counts as an answer.
  const created = platform.cloud.set(document, { paymentKeyData: '', reloadFrame: 'False' })
  // Hangs on `created` itself, so a write that fails after the wait below is still told.
  created.catch((refusal: unknown) => tellPageFailure(use, wallet.failure, messageOf(refusal)))
  await settledWithin(PAUSE, created)
  // The last look before the browser opens: whoever left during the write sees no page.
  if (life.ended) return null
  const address = buttonPageAddress(use, `${domain}/${wallet.page}`, what, {
    myframe: iframeContent,
    docId: sessionKey,
    collectionName: FREEDOMPAY_APPLEPAY_FIREBASE_STORE,
  })
  const page = openButtonPage(use, what, address, wallet.failure)
  if (!page) return null
  // The page is closed after any answer, null included, and before a successor can open.
  const answer = await awaitPageAnswer(use, document, readAnswer, life)
  page.close()
  // Runs everything anew, since the fresh button needs its own content and document.
  if (answer === 'again') return payOnPage(use, what)
  if (!answer) return null
  logAgreement(use, what)
  const { attributes, paymentKeys, paymentType } = answer
  // The backend's currency and amount come last and so win over the configuration's, while
  // `TotalPrice` stays as it was sent.
  const data = { ...configuration, CurrencyCode: isoCurrencyCode, amount }
  // Only the latest key is charged: ['first', 'last'] gives 'last'.
  const paid = { data, sessionKey, paymentKey: paymentKeys.at(-1), attributes, paymentType }
  return { method, token: `${wallet.token}:${JSON.stringify(paid)}`, isPersonal: true }
}
