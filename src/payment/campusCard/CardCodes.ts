/*
 * Asks the backend on creation whether codes are offered, and has it make one for a single saved
 * card on each accepted `open`. Until a successful reply comes, and also if the question fails,
 * nothing is offered.
 */
import { shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { openCode } from '../codes/openCode'

/** Codes for cards at Freedompay, made by the backend for customers with a campus card, where tills take them. */
export class CardCodes {
  private readonly state = shallowReactive({ areOffered: false })
  private readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    use.campusCard.showTesselQrPaymentOption().then(
      (reply) => (this.state.areOffered = !!reply?.success),
      () => {},
    )
  }

  get areOffered(): boolean {
    return this.state.areOffered
  }

  async open(cardId: string): Promise<void> {
    const { campusCard, customer, notices, savedCards, texts } = this.use
    // The ids are compared as text. If no card matches, the request still goes out, with undefined
    // as its card.
    const card = savedCards.state.FREEDOMPAY.find(({ id }) => String(id) === cardId)
    const reply = await this.busy.run(() =>
      campusCard.getTesselCardQrCode(card?.listed).catch((refusal: unknown) => {
        notices.tellFailure('ERROR', refusal)
      }),
    )
    // A failed request has been told above and leaves no reply. After the life has ended, a
    // refusal isn't told either.
    if (!reply || this.life.ended) return
    if (!reply.success) {
      notices.tellFailure('ERROR', reply)
      return
    }
    customer.retrieve().catch(() => {})
    const text = reply.qrData ?? ''
    // A success without data still opens the code, with the trouble in place of a picture.
    const trouble = text ? undefined : texts.t('TESSEL_QR_CODE_ERROR')
    await openCode(this.use, this.life, { title: texts.t('SCAN_QR_CODE'), text, trouble })
  }
}
