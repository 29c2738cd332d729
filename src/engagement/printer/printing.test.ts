/*
 * Prints through the printer service of a signed-in kiosk, with a fake Bluetooth printer whose
 * steps can be made to fail or hang. A stopped clock makes the waits of printing.ts testable: ten
 * seconds for each step and five of rest after a ticket. The tests count written tickets and open
 * links, and compare what people are told.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import type { Trade } from '../../orders/records/trade'

const order = { id: 4100, type: 7, tradeItems: [] } as unknown as Trade

async function atTheKiosk() {
  const phone = await startSignedIn('session-of-kiosk')
  phone.services.printer.setBTPrinter({ id: 'a', name: 'TM-m30', address: '00:01' }, true)
  // Its module has come before the clock stops.
  await import('./printing')
  // Only these timers are faked; other ways of waiting go on as usual.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  return { ...phone, printer: phone.services.printer }
}

test('two taps print once, and the next ticket comes after a rest', async () => {
  const { bluetooth, printer, said } = await atTheKiosk()
  void printer.printTrade(order)
  void printer.printTrade(order)
  // At 4.9 seconds the rest of 5 isn't over, so the third tap is ignored. The 200 milliseconds
  // further down pass that limit, and the fourth tap prints.
  await passTime(4_900)
  void printer.printTrade(order)
  await settled()
  expect([bluetooth.written.length, bluetooth.open, printer.printing.now]).toEqual([1, 0, true])
  await passTime(200)
  void printer.printTrade(order)
  await settled()
  expect([bluetooth.written.length, said()]).toEqual([2, []])
})

/**
 * Stands for a printer that never answers: the promise neither resolves nor rejects, so only the
 * time limit can end the step.
 */
const never = () => new Promise<never>(() => {})

test.each([
  [
    'refuses to connect',
    { connect: () => Promise.reject(new Error('off')) },
    'Failed to Connect to Printer: off',
  ],
  ['never connects', { connect: never }, 'Failed to Connect to Printer: Nobody answered'],
  ['refuses a ticket', { write: () => Promise.reject(new Error('no paper')) }, 'Failed to Print: no paper'],
  ['never takes a ticket', { write: never }, 'Failed to Print: Nobody answered'],
  ['never lets go', { close: never }, undefined],
])('a printer that %s doesn’t keep the next ticket from printing', async (_what, steps, words) => {
  const { bluetooth, printer, said } = await atTheKiosk()
  bluetooth.steps = steps
  void printer.printTrade(order)
  // Longer than the slowest course after connecting: 10 seconds for writing, 10 for closing and 5
  // of rest make 25.
  await passTime(26_000, () => !printer.printing.now)
  await settled()
  // A link that doesn't close is not told to people, hence the undefined in the last case.
  expect([printer.printing.now, said()[0]]).toEqual([false, words])
  const before = bluetooth.written.length
  bluetooth.steps = {}
  void printer.printTrade(order)
  await settled()
  expect([bluetooth.written.length - before, bluetooth.open]).toEqual([1, 0])
})

test('a link that comes too late is closed', async () => {
  const { bluetooth, printer } = await atTheKiosk()
  let connect = () => {}
  bluetooth.steps = { connect: () => new Promise((resolve) => (connect = resolve)) }
  void printer.printTrade(order)
  // Just past the limit of 10 seconds, so printing has given up before the link arrives. It must
  // be closed without a ticket being written.
  await passTime(10_100)
  connect()
  await settled()
  expect([bluetooth.written, bluetooth.open]).toEqual([[], 0])
})

test('without a printer, people hear where to choose one', async () => {
  const { bluetooth, printer, said } = await atTheKiosk()
  // This device has no address, which counts as no printer chosen.
  printer.setBTPrinter({ id: 'b', name: 'TM-m30' }, false)
  await printer.printTrade(order)
  await printer.testPrint()
  await printer.printTrade(undefined)
  const advice = 'Please select a printer in the Printer Setup page.'
  expect([said(), bluetooth.written]).toEqual([[advice, advice, 'Cannot find order to print.'], []])
})
