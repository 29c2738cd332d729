/*
 * Pays for a visit, gets the door code and plays the entry through the watched cloud document, to
 * check that the code's window closes and the brightness returns.
 */
import { describe, expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

describe('the code that opens a shop without tills', () => {
  it('goes away once somebody went in with it', async () => {
    const { services, backend, brightness } = await startSignedIn()
    const { autonomousStores } = services
    const payment = await autonomousStores.aifiPayment({ storeId: 12, card: { id: 4, type: 'visa' } })
    expect(await backend.requests.at(-1)!.json()).toEqual({
      cardId: 4,
      storeId: 12,
      mainChargeAccountType: 'visa',
      tesselTenderId: null,
    })
    const entry = await autonomousStores.aifiEntry(
      payment!.payment_intent_id!,
      'visa',
      payment!.aifiPaymentId!,
    )

    services.brightness.increaseBrightnessToMax()
    let closed = 0
    autonomousStores.aifiEntryListener({ close: () => closed++ }, entry!.sessionId)
    // Lets the watch report first: as long as there is no visit, the window must stay open.
    await Promise.resolve()
    expect(closed).toBe(0)
    await backend.cloud.set(`aifi/${entry!.sessionId}`, { entered: true })
    // The listener stops watching at the first visit, so this second write should not close the
    // window again.
    await backend.cloud.set(`aifi/${entry!.sessionId}`, { entered: 'twice' })
    await expect.poll(() => closed).toBe(1)
    expect(brightness.brightness).toBe(0.4)
  })
})
