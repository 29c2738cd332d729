import type { Choice, Question } from '../../foundation/screens/choose'
import type { Services } from '../../foundation/services'

/** An empty id turns the filter off. */
export const orderMethodQuestion = (
  { texts }: Pick<Services, 'texts'>,
  methods: readonly Choice[],
  chosen: string,
): Question => ({
  title: texts.t('ORDER_METHOD'),
  choices: [{ id: '', name: texts.t('SELECT_ALL') }, ...methods],
  chosen: [chosen],
})
