/*
 * Turns an order into the bytes of a ticket. ticketFor picks the family by the printer's name,
 * lets the matching function build the text, wraps it in that family's start and end commands, and
 * converts it to bytes. Customer and item texts pass through printable on the way, which matters
 * because each character becomes one byte and control codes would act as commands. Parts that
 * don't apply are empty strings and vanish in the join.
 */
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Trade } from '../../orders/records/trade'
import { bytesOf, escP, escPos } from './commands'
import { printable } from './printable'
import {
  BASKET,
  customerLine,
  itemLines,
  NO_PLACE,
  placeLine,
  timeLine,
  type TicketStyle,
} from './ticketLines'

const CUTLERY = '  CUTLERY REQUIRED'
/** Heights in dots. */
const [BANNER, NUMBER] = [50, 133]

/** A ticket for receipt printers. */
export function generateRawDataEpson(order: Trade, style: TicketStyle): string {
  return [
    `${escPos.bold(` #${order.id}`)}\n\n`,
    customerLine(order),
    placeLine(order),
    timeLine(order.requestedCompletionTime, style),
    BASKET,
    itemLines(order, style),
    order.requireCutlery ? `${escPos.bold(CUTLERY)}\n` : '',
  ].join('')
}

/** A ticket for label printers, to stick on the bag. */
export function generateRawDataBrother(order: Trade, style: TicketStyle): string {
  const { redSpotReservation: locker } = order
  // Cleaned once for both the text and the barcode. A missing code becomes an empty string, which
  // also leaves the barcode out below.
  const staffCode = printable(locker?.staffCode)
  return [
    escP.sized(BANNER, escP.bold('     PAID\n')),
    `${escP.bold(`ORDER TYPE: ${orderTypeOf(order)}`)}\n\n`,
    `${escP.sized(NUMBER, escP.bold(` #${order.id}`))}\n\n`,
    customerLine(order),
    placeLine(order),
    locker ? `Locker Staff Code: ${staffCode}\n\n` : '',
    staffCode && `${escP.barcode(staffCode)}\n`,
    timeLine(order.requestedCompletionTime, style),
    BASKET,
    itemLines(order, style),
    order.requireCutlery ? `${escP.sized(BANNER, escP.bold(CUTLERY))}\n` : '',
  ].join('')
}

function orderTypeOf({ realTime, takeaway, type }: Trade): string {
  // An order that isn't real-time and is eaten in gives “SCHEDULED (EAT-IN)”; hospitality orders
  // put their own word before it.
  const how = `${realTime ? 'ASAP' : 'SCHEDULED'} (${takeaway ? 'TAKEAWAY' : 'EAT-IN'})`
  const types: Partial<Record<number, string>> = {
    [ORDER_TYPE.collection]: 'COLLECTION',
    [ORDER_TYPE.eatIn]: 'EAT-IN',
    [ORDER_TYPE.delivery]: 'DELIVERY',
    [ORDER_TYPE.scanAndGo]: 'SCAN AND GO',
    [ORDER_TYPE.hospitality]: `HOSPITALITY ${how}`,
    [ORDER_TYPE.officeCollection]: `HOSPITALITY ${how}`,
    [ORDER_TYPE.scheduledHospitality]: `HOSPITALITY ${how}`,
    [ORDER_TYPE.orderAhead]: how,
  }
  // A type without an entry still gets a label, marked UNKNOWN, rather than stopping the print.
  return types[type] ?? 'UNKNOWN'
}

/** A sample ticket, which shows that a printer works. */
function sample(family: 'label' | 'receipt', now: number, style: TicketStyle): string {
  // Both families offer bold with the same signature, so the sample shares its text and differs in
  // the large number and the barcode, which labels alone have.
  const { bold } = family === 'label' ? escP : escPos
  const number = bold(' #12345')
  return [
    `${bold('ORDER TYPE: ASAP (TAKEAWAY)')}\n\n`,
    `${family === 'label' ? escP.sized(NUMBER, number) : number}\n\n`,
    customerLine({ customerFirstName: 'Sam', customerLastName: 'Sample' }),
    `Collection Location: ${NO_PLACE}\n`,
    family === 'label' ? `Locker Staff Code:\n${escP.barcode('12345')}\n` : '',
    timeLine(now, style),
    BASKET,
    '1x Example Item\n  rice, soup\n4x Example Drinks\n',
  ].join('')
}

/** Whether a printer prints receipts. All others print labels. */
const isReceiptPrinter = (name: string) => name.includes('TM-m30')

/** The ticket for an order, as the printer of this name needs it. Without an order, it is the sample. */
export function ticketFor(
  printer: string,
  order: Trade | null,
  style: TicketStyle,
  now: number,
): Uint8Array<ArrayBuffer> {
  // The match is case-sensitive and may be anywhere in the name: “my TM-m30” prints a receipt,
  // “tm-m30” a label. The wrapping must fit the family, since the two command languages differ.
  if (isReceiptPrinter(printer))
    return bytesOf(escPos.wrap(order ? generateRawDataEpson(order, style) : sample('receipt', now, style)))
  return bytesOf(escP.wrap(order ? generateRawDataBrother(order, style) : sample('label', now, style)))
}
