import type { Services } from '../../foundation/services'
import { JUDOPAY_APPLEPAY_FIREBASE_STORE } from '../../foundation/settings/phoneWallets'
import { messageOf } from '../../foundation/http/reply'
import { aText } from '../../foundation/values/reader'
import type { CloudRecord } from '../../platform/platform'
import { buttonPageAddress, openButtonPage, PAUSE, tellPageFailure } from '../buttonPages/buttonPage'
import { awaitPageAnswer, pageAnswerIn } from '../buttonPages/pageAnswer'
import { forgetPayment, notePayment } from '../hosted/notePayment'
import { logAgreement } from '../methods/payInPhoneSheet'
import { TAKEN_OUTSIDE } from '../orders/takenPayment'
import { amountText } from '../purchase/amounts'
import type { Charging } from '../purchase/charges'
import { currencyOf, isOrder, type ChargeEnd, type Purchase } from '../purchase/purchase'
import type { JudopayCredentials, JudopayPayment } from './JudopayService'
import { payInSheet } from './judopaySheet'
import { pause } from '../../platform/pause'

const failure = {
  title: 'THERE_WAS_AN_ERROR_USING_APPLE_PAY',
  message: 'APPLEPAY_IFRAME_NOT_LOADED',
}

/** A saved card pays by its id. Apple Pay has the phone's own sheet, or a page outside the app. */
export const judopay: Charging = {
  charge: (use) => async (what) => {
    if (what.method !== 'applePay') return { method: what.method, token: what.method }
    // Apple Pay would reserve the money of an event that is days away.
    if (isOrder(what.buys) && what.buys.isPaidLater) return { token: '' }
    await pause(PAUSE)
    const begun = what.life.ended ? null : await begin(use, what)
    if (!begun) return 'refused'
    const { useNativeApplePayJudopay } = use.build.settings.features
    return useNativeApplePayJudopay ? payInSheet(use, what, begun) : payOnPage(use, what, begun)
  },
  /** Looks at the page's answer: it has taken the money itself. */
  async takeUp(use, what, { reference }) {
    const answer = pageAnswerIn(await use.platform.cloud.get(documentOf(reference)).catch(() => null))
    return answer ? paidOnPage(use, what, answer) : 'unknown'
  },
}

const documentOf = (reference: string) => `${JUDOPAY_APPLEPAY_FIREBASE_STORE}/${reference}`

export interface Begun extends JudopayPayment {
  credentials: JudopayCredentials
}

/** Begins a payment by Apple Pay. Null: nobody can pay now, and people know why. */
async function begin(use: Services, what: Purchase): Promise<Begun | null> {
  const { judopay: service, notices, texts } = use
  const credentials = await service.getJudopayCredentials(what.store?.id).catch(() => null)
  if (!credentials) {
    void notices.alert(texts.t('ERROR'), texts.title('JUDOPAY_CREDENTIALS_NOT_FOUND'))
    return null
  }
  const sum = { amount: Number(amountText(use, what)), currency: currencyOf(what).toUpperCase() }
  try {
    const payment = await service.getPreAuthReferenceStringApplePay(credentials, sum)
    if (payment) return { credentials, ...payment }
    tellPageFailure(use, failure)
  } catch (reason) {
    tellPageFailure(use, failure, messageOf(reason))
  }
  return null
}

async function payOnPage(
  use: Services,
  what: Purchase,
  { credentials, reference, request }: Begun,
): Promise<ChargeEnd> {
  const { build } = use
  const { buys, life } = what
  const { judopayApiToken, judopayApplePayDomain, judopayId, judopaySandbox } = credentials
  const document = request.yourPaymentReference
  const host = judopayApplePayDomain || build.settings.hostedPages.JUDOPAY_APPLEPAY_URL_FALL_BACK
  const address = buttonPageAddress(use, `${host}/judopay-applepay-button.html`, what, {
    judoId: judopayId,
    judoApiToken: judopayApiToken,
    isSandbox: String(judopaySandbox === true),
    payConfig: JSON.stringify(request),
    // The misspelt name is the one that the page knows.
    refereceString: reference,
    docId: document,
    collectionName: JUDOPAY_APPLEPAY_FIREBASE_STORE,
    transType: isOrder(buys) ? 'preauth' : 'pay',
  })
  await pause(PAUSE)
  if (life.ended) return 'refused'
  // The app may be killed while somebody pays. They find their credit later, or order with what they have paid.
  await notePayment(use, what, { reference: document })
  const page = openButtonPage(use, what, address, { ...failure, message: 'SFVIEWCONTROLLER_NOT_AVAILABLE' })
  if (!page) return forgetPayment(use, what)
  const answer = await awaitPageAnswer(
    use,
    documentOf(document),
    pageAnswerIn,
    isOrder(buys) ? life : undefined,
  )
  page.close()
  return answer ? paidOnPage(use, what, answer) : 'unknown'
}

/** The charge in the page's answer. */
async function paidOnPage(
  use: Services,
  what: Purchase,
  { receiptId, result }: CloudRecord,
): Promise<ChargeEnd> {
  const { notices, texts } = use
  const { buys, method } = what
  const receipt = aText.read(receiptId)
  if (result !== 'Success' || receipt === undefined) {
    void notices.alert(texts.t('PAYMENT_AUTHENTICATION_FAILED'), texts.t('ERROR'))
    return forgetPayment(use, what)
  }
  if (isOrder(buys) && buys.payer.kind !== 'scan') return { method, token: TAKEN_OUTSIDE, chargeId: receipt }
  logAgreement(use, what)
  return { method, token: `apple:${receipt}`, isTaken: !isOrder(buys) }
}
