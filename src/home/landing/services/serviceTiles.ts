/*
 * Holds the fixed list of service tiles, each joining a text key for its name to a bundled
 * picture. A tile may also carry a link, and one without it leads nowhere.
 */
import bellhop from '@lobehub/fluent-emoji-3d/assets/1f6ce-fe0f.webp'
import bicycle from '@lobehub/fluent-emoji-3d/assets/1f6b2.webp'
import broom from '@lobehub/fluent-emoji-3d/assets/1f9f9.webp'
import calendar from '@lobehub/fluent-emoji-3d/assets/1f4c5.webp'
import goggles from '@lobehub/fluent-emoji-3d/assets/1f97d.webp'
import memo from '@lobehub/fluent-emoji-3d/assets/1f4dd.webp'
import bath from '@lobehub/fluent-emoji-3d/assets/1f6c1.webp'
import ticket from '@lobehub/fluent-emoji-3d/assets/1f3ab.webp'
import type { RouteName } from '../../../foundation/navigation/routes'
import type { TextKey } from '../../../foundation/texts/keys'

interface ServiceTile {
  /**
   * Not the place in the list, which runs 1, 6, 7, 8, 2, 3, 4, 5.
   */
  id: number
  name: TextKey
  picture: string
  /**
   * Besides route names this can be 'surveys', so whoever follows a link has to tell the two
   * apart.
   */
  link?: RouteName | 'surveys'
}

/** What sites offer beside food. Those without a link can't be booked in the app yet. */
export const serviceTiles: readonly ServiceTile[] = [
  { id: 1, name: 'CONCIERGE', picture: bellhop, link: 'app.concierge' },
  { id: 6, name: 'TICKETING', picture: ticket },
  { id: 7, name: 'BOOKINGS', picture: calendar },
  { id: 8, name: 'SHAPE', picture: memo, link: 'surveys' },
  { id: 2, name: 'BIKES', picture: bicycle },
  { id: 3, name: 'POOL', picture: goggles },
  { id: 4, name: 'SPA', picture: bath },
  { id: 5, name: 'CLEANING', picture: broom },
]
