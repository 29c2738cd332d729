/*
 * Follows one order through several states and checks the screen's brightness together with the
 * staff code, up to the end of the lifetime.
 */
import { expect, test } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { startPhone } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Trade } from '../../orders/records/trade'
import { OrderCodesCtrl } from './OrderCodesCtrl'

test('the screen is bright while a code shows, and afterwards as the person had it', async () => {
  const { brightness, services } = await startPhone()
  const order = (state: number) =>
    ({ id: 7, type: 7, state, store: { showOrderQrCode: true } }) as unknown as Trade
  const trade = shallowRef(order(1))
  const life = new Lifetime()
  const { state } = new OrderCodesCtrl(services, life, () => trade.value)
  expect([brightness.brightness, state.staff]).toEqual([0.4, ''])
  // Each step is a new object, so even the second 3 draws the codes again. If that raised the
  // brightness anew, the 0.4 to go back to would be lost.
  for (const next of [3, 3, 6]) {
    trade.value = order(next)
    await nextTick()
    expect([brightness.brightness, state.staff]).toEqual([1, expect.stringMatching(/^7_7_\d+$/)])
  }
  life.end()
  expect(brightness).toMatchObject({ brightness: 0.4, awake: false })
})
