/*
 * Sends a ticket to the chosen Bluetooth printer: it connects, writes, closes and then rests.
 * printTrade and testPrint share one path, where a null order stands for the sample ticket. The
 * whole course runs inside printer.printing, so further taps do nothing until the rest is over.
 * Failures are logged and shown as a toast instead of being thrown to the caller.
 */
import type { Services } from '../../foundation/services'
import { ticketModifierNameFirst } from '../../foundation/settings/clients/partners'
import type { TextKey } from '../../foundation/texts/keys'
import type { Trade } from '../../orders/records/trade'
import type { BluetoothLink } from '../../platform/platform'
import { within } from '../../platform/within'
import { ticketFor } from './tickets'
import { pause } from '../../platform/pause'

/** Milliseconds for each step of a printer that doesn't answer. */
const PATIENCE = 10_000
/** Printers take no new connection right after the last one. */
const REST = 5_000

export async function printTrade(use: Services, order: Trade | undefined): Promise<void> {
  const { actions, notices, texts } = use
  actions.record('trade print attempt', { tradeId: order?.id })
  if (order) {
    await print(use, order, { title: 'trade print error', error: 'no selected printer' })
    return
  }
  actions.record('trade print error', { error: 'trade not found' }, true)
  notices.toast(texts.t('CANNOT_FIND_ORDER_TO_PRINT'))
}

export async function testPrint(use: Services): Promise<void> {
  use.actions.record('test print attempt')
  await print(use, null, { title: 'test print failed', error: 'no printer found' })
}

/** `lack`: what is logged when no printer is chosen. */
async function print(
  use: Services,
  order: Trade | null,
  lack: { title: string; error: string },
): Promise<void> {
  const { actions, build, notices, printer, texts } = use
  const { address, name } = printer.getBTPrinter() ?? {}
  // An empty name is accepted, since it still selects a ticket format, but without an address
  // there is nothing to connect to.
  if (!address || name === undefined) {
    actions.record(lack.title, { error: lack.error }, true)
    notices.toast(texts.t('PLEASE_SELECT_A_PRINTER___'))
    return
  }
  const style = {
    language: texts.state.language,
    modifierNameFirst: ticketModifierNameFirst.includes(build.settings.partnerId),
  }
  const ticket = ticketFor(name, order, style, Date.now())
  // The pause belongs inside run: outside it, a new ticket could start while the printer still
  // refuses connections. It follows failed attempts, too, because printText handles its own
  // errors.
  await printer.printing.run(async () => {
    await printText(use, address, ticket)
    await pause(REST)
  })
}

async function printText(use: Services, address: string, ticket: Uint8Array<ArrayBuffer>): Promise<void> {
  const { actions, platform } = use
  // Kept apart from the time limit, because giving up on the wait doesn't stop the connection
  // attempt.
  const connecting = platform.bluetooth.connect(address)
  let link: BluetoothLink
  try {
    link = await within(PATIENCE, connecting)
  } catch (error) {
    // A connection that comes later must be closed, since the printer takes no other until then.
    connecting.then((late) => late.close()).catch(() => {})
    tellFailure(use, 'FAILED_TO_CONNECT_TO_PRINTER__ERROR_', error)
    return
  }
  try {
    await within(PATIENCE, link.write(ticket))
    actions.record('print success')
  } catch (error) {
    // No return here: the link is open and has to be closed after a failed write as well.
    tellFailure(use, 'FAILED_TO_PRINT__ERROR_', error)
  }
  // Closing has its own limit and its failure is swallowed, so a printer that hangs can't keep
  // printing busy for good.
  await within(PATIENCE, link.close()).catch(() => {})
}

function tellFailure({ actions, notices, texts }: Services, message: TextKey, reason: unknown): void {
  // Anything can be thrown, so a value that isn't an Error is turned into text.
  const error = reason instanceof Error ? reason.message : String(reason)
  actions.record('print error', { error }, false, true)
  notices.toast(texts.t(message, { error }))
}
