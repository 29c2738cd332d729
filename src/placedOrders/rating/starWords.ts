import type { TextKey } from '../../foundation/texts/keys'

export const MAX_COMMENT = 255
/** The number of stars from which on nobody has to say why. */
const CONTENT = 4
/** Letters that explain fewer stars. */
const MIN_COMMENT = 10

export interface StarWords {
  /** The words below the stars. */
  heading: TextKey
  /** The words in the empty comment. */
  example: TextKey
  /** Letters that the comment needs. */
  minLength: number
}

/** What people are asked about that many stars; 0: none is chosen yet. */
export function starWords(stars: number): StarWords {
  const minLength = stars < CONTENT ? MIN_COMMENT : 0
  if (!stars) return { heading: 'PLEASE_RATE_YOUR_ORDER', example: 'COMMENTS', minLength: 0 }
  if (stars < 3) return { heading: 'OH_NO_WHAT_AREA_NEEDS_IMPROVEMENT', example: 'E_G_POOR___', minLength }
  if (stars < CONTENT)
    return { heading: 'THANKS_WHAT_COULD_WE_DO_BETTER_ON', example: 'E_G_OKAY___', minLength }
  return { heading: 'GREAT_WHAT_DID_WE_DO_WELL_ON', example: 'E_G_GREAT___', minLength }
}
