import { linkedScreen, type LinkedScreen } from '../../../foundation/navigation/linkedScreen'
import { matchFullUrl } from '../../../foundation/values/links'

/** Where a card of the landing screen leads. */
export type Destination =
  | { to: 'survey'; id: number }
  | { to: 'announcement'; id: number }
  | { to: 'screen'; screen: LinkedScreen }
  /** A window of the app with a page in it. */
  | { to: 'frame'; address: string }
  | { to: 'browser'; address: string }

/** `target`: the name of a screen, or an address. Null: it leads nowhere. */
export function destinationOf(target: string, params: Readonly<Record<string, unknown>>): Destination | null {
  if (target === 'app.before-home') return { to: 'survey', id: Number(params.promotionId) || 0 }
  const id = Number(params.announcementId)
  if (target === 'app.announcements' && id) return { to: 'announcement', id }
  const screen = linkedScreen(target, JSON.stringify(params))
  if (screen) return { to: 'screen', screen }
  if (target.startsWith('app.') || !matchFullUrl(target)) return null
  const isPage = target.startsWith('https://')
  return { to: params.iFrameModal && isPage ? 'frame' : 'browser', address: target }
}
