import { expect, test } from 'vitest'
import { Busy } from './Busy'

test('of several taps one works, its button is known, and a failure frees them all', async () => {
  const busy = new Busy<'pay' | 'cancel'>()
  const tapped: string[] = []
  let fail = (_reason: string) => {}
  const tap = (button: 'pay' | 'cancel') =>
    busy.run(() => {
      tapped.push(button)
      return new Promise<string>((_resolve, reject) => (fail = reject))
    }, button)

  const first = tap('pay')
  expect([await tap('pay'), await tap('cancel')]).toEqual([undefined, undefined])
  expect([busy.now, busy.button, tapped]).toEqual([true, 'pay', ['pay']])
  fail('no network')
  await expect(first).rejects.toBe('no network')
  expect([busy.now, busy.button]).toEqual([false, null])
  expect(await busy.run(async () => 'paid')).toBe('paid')
})
