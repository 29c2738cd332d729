import type { Services } from '../../foundation/services'

/** For the chip that opens the window. */
export const ratingText = ({ texts }: Pick<Services, 'texts'>, minimum: number): string =>
  minimum > 0 ? `${texts.t('OVER')} ${minimum}` : texts.t('RATINGS')
