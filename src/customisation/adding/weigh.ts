import type { Services } from '../../foundation/services'

/** What the scale shows, in grams, from its label; null: there is none. */
export async function weigh({ notices, texts }: Pick<Services, 'notices' | 'texts'>): Promise<number | null> {
  await notices.alert(`Scales can’t be read yet. ${texts.t('PLEASE_TRY_AGAIN_LATER')}`)
  return null
}
