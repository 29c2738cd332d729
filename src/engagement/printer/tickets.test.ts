/*
 * Pins down the tickets for both printer families, byte by byte, with control codes made visible.
 * One sample order holds the awkward input: an escape character in a comment, letters the printer
 * lacks, a backslash in a staff code and a modifier without a description. Each test changes a few
 * fields of it and looks at the affected lines.
 */
import { expect, test } from 'vitest'
import { visibly } from '../../../backend/site/printouts'
import type { Trade } from '../../orders/records/trade'
import { printable, printableTime } from './printable'
import { ticketFor } from './tickets'

/**
 * Months count from 0, so this is 3 February, a Monday, at 14:05 local time.
 */
const time = new Date(2025, 1, 3, 14, 5).getTime()
/**
 * The kitchen's text wins over the plain description and supplies the count, the choices' summary
 * and the recipient. The modifier without a description falls back to its name.
 */
const latte = {
  id: 1,
  quantity: 3,
  description: '3 Latte',
  descriptionForMerchant: '3 Latte: Oat milk - Special Instructions: hot - Recipient Name: Ana',
  modifiers: [
    { id: 1, description: 'Oat milk', name: 'OAT', quantity: 2 },
    { id: 2, description: '', name: 'Large', quantity: 1 },
  ],
  comments: 'no\x1b@salt, 寿司',
}
const order = {
  id: 4100,
  type: 7,
  realTime: true,
  takeaway: true,
  requireCutlery: true,
  customerFirstName: 'Maya',
  customerLastName: 'Okafor',
  requestedCompletionTime: time,
  tableName: 'Table 3',
  redSpotReservation: { lockerName: 'Crane', staffCode: '7\\31' },
  tradeItems: [latte],
} as unknown as Trade

const style = { language: 'en', modifierNameFirst: false }
/**
 * Null changes pass through as a null order, which makes ticketFor print the sample.
 */
const printed = (printer: string, changes: Partial<Trade> | null = {}, how = style) =>
  visibly(ticketFor(printer, changes && { ...order, ...changes }, how, time))

const lines = [
  'Basket Contents:',
  '3x Latte',
  '  Oat milk (x2)',
  '  Large',
  '  Special Instructions: no@salt, ??',
  '  For:  Ana',
  '',
].join('\n')

test('a receipt, to the byte', () => {
  expect(printed('my TM-m30')).toBe(
    [
      '␛@␛E␁ #4100␛E␀\n\n',
      'Customer name: Maya Okafor\nCollection Location: Table 3\nCollection Time: 14:05 Mon 03 Feb 2025\n\n',
      lines,
      '␛E␁  CUTLERY REQUIRED␛E␀\n',
      '\n␝VB\x80',
    ].join(''),
  )
})

// The character after ␛X␀ is the height: '2' is 50, \x85 is 133 and '*' is 42, the ordinary size
// restored after each large text. The staff code 7\31 keeps its backslash in print but loses it in
// the barcode, since three backslashes end the code there.
test('a label, to the byte', () => {
  expect(printed('QL-820NWB')).toBe(
    [
      '␛ia␀␛@␛iL␀␛k␋␛iXX2␂␀*␀␛ ␀\n\n',
      '␛X␀2␀␛E     PAID\n␛F␛X␀*␀',
      '␛EORDER TYPE: ASAP (TAKEAWAY)␛F\n\n',
      '␛X␀\x85␀␛E #4100␛F␛X␀*␀\n\n',
      'Customer name: Maya Okafor\nCollection Location: Table 3\n',
      'Locker Staff Code: 7\\31\n\n␛iTaR1h\xff␀w2B731\\\\\\\n',
      'Collection Time: 14:05 Mon 03 Feb 2025\n\n',
      lines,
      '␛X␀2␀␛E  CUTLERY REQUIRED␛F␛X␀*␀\n',
      '␌',
    ].join(''),
  )
})

test.each<[Partial<Trade>, type: string, place: string | undefined]>([
  [{ type: 0 }, 'COLLECTION', undefined],
  [{ type: 1 }, 'EAT-IN', undefined],
  [{ type: 2, tradeAddress: 'Quay 1' }, 'DELIVERY', undefined],
  [{ type: 3 }, 'SCAN AND GO', undefined],
  [{ type: 4 }, 'HOSPITALITY ASAP (TAKEAWAY)', 'Table 3'],
  [{ type: 6, realTime: false, takeaway: false }, 'HOSPITALITY SCHEDULED (EAT-IN)', undefined],
  [{ type: 7, tableName: '', redSpotReservation: null }, 'ASAP (TAKEAWAY)', 'Express Lane Pickup Point'],
  [{ type: 9, tableName: '' }, 'UNKNOWN', 'Crane'],
])('an order of %o is “%s”', (changes, type, place) => {
  // The lower-case name isn't recognised as a receipt printer, so this gives a label, the only
  // format with an order type.
  const label = printed('tm-m30', changes)
  expect(/ORDER TYPE: (.*)␛/.exec(label)?.[1]).toBe(type)
  expect(/Collection Location: (.*)/.exec(label)?.[1]).toBe(place)
  expect(printed('TM-m30', changes)).not.toContain('ORDER TYPE')
})

test('choices go by their short names where a partner wants that, and are never lost', () => {
  const short = { ...style, modifierNameFirst: true }
  expect(printed('TM-m30', {}, short)).toContain('  OAT (x2)\n  Large\n')
  // A modifier with neither name nor description yields no choice, so the summary in the kitchen's
  // text, “Oat milk”, is printed instead.
  const unnamed = { ...latte, modifiers: [{ id: 1 }] }
  expect(printed('TM-m30', { tradeItems: [unnamed] as never })).toContain('3x Latte\n  Oat milk\n')
})

test('a test shows what the printer can do', () => {
  expect(printed('TM-m30', null)).toContain('␛E␁ORDER TYPE: ASAP (TAKEAWAY)␛E␀\n\n␛E␁ #12345␛E␀\n\n')
  expect(printed('QL-820', null)).toContain(
    'Locker Staff Code:\n␛iTaR1h\xff␀w2B12345\\\\\\\nCollection Time: 14:05',
  )
})

// Control characters vanish except for the line break, and a letter above FF becomes one question
// mark. The emoji gives a single mark, too, because the pattern works on whole code points.
test.each([
  ['no\x1b@salt, 寿司', 'no@salt, ??'],
  ['café\r\n½', 'café\n½'],
  ['\x9b\x00🍜', '?'],
  [null, ''],
])('of %j the printer gets %j', (text, sent) => {
  expect(printable(text)).toBe(sent)
})

test('a time is told in letters that the printer has', () => {
  // French accents lie below FF and stay. Urdu letters don't, so the time is written in English
  // instead of question marks.
  expect(printableTime(time, 'fr')).toMatch(/^14:05 lun.* 03 f.vr.* 2025$/)
  expect(printableTime(time, 'ur')).toBe('14:05 Mon 03 Feb 2025')
  expect(printableTime(null, 'en')).toBe('')
})
