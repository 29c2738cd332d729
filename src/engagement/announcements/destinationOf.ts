import { linkedScreen, type LinkedScreen } from '../../foundation/navigation/linkedScreen'
import { matchFullUrl } from '../../foundation/values/links'
import { isShapeOriginUrl } from '../shape/shapeAddress'

/** Where a card or an announcement leads. */
export type Destination =
  /** Questions that belong to a promotion. */
  | { to: 'survey'; id: number }
  /** The platform with the surveys of the site. */
  | { to: 'shape' }
  | { to: 'announcement'; id: number }
  | { to: 'screen'; screen: LinkedScreen }
  /** A window of the app with a page in it. */
  | { to: 'frame'; address: string }
  | { to: 'browser'; address: string }

/** `target`: the name of a screen, or an address. Null: it leads nowhere. */
export function destinationOf(
  target: string,
  params: Readonly<Record<string, unknown>>,
  shapeOrigin: string,
): Destination | null {
  const promotion = Number(params.promotionId)
  if (target === 'app.before-home' && promotion) return { to: 'survey', id: promotion }
  const id = Number(params.announcementId)
  if (target === 'app.announcements' && id) return { to: 'announcement', id }
  const screen = linkedScreen(target, JSON.stringify(params))
  if (screen) return { to: 'screen', screen }
  if (target.startsWith('app.') || !matchFullUrl(target)) return null
  if (isShapeOriginUrl(shapeOrigin, target)) return { to: 'shape' }
  const isPage = target.startsWith('https://')
  return { to: params.iFrameModal && isPage ? 'frame' : 'browser', address: target }
}
