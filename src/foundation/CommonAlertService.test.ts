/*
 * Records the dialogs that the shared alerts raise, before and after a change of language. The
 * backend's one scripted reply is the French texts, so the English ones have to come from the app
 * itself.
 */
import { expect, test } from 'vitest'
import { replies, startFoundation } from '../../testing/foundation'
import { scriptedDialogs } from '../platform/scripted/dialogs'

test('the alerts speak the language of the moment', async () => {
  const french = {
    SPECIAL_INSTRUCTIONS: 'instructions spéciales',
    _FIELD__LENGTH_EXCEEDS__MAX_: '{{field}} dépasse {{max}} caractères',
  }
  const { services } = startFoundation(replies(JSON.stringify(french)))
  services.loading.reach('gathering')
  const { dialogs, shown } = scriptedDialogs()
  // Swapped in before the first alert, so that `shown` collects them all.
  Object.assign(services.platform, { dialogs })
  const { commonAlerts, texts } = services

  commonAlerts.inputLengthExceedsMaxPopup('SPECIAL_INSTRUCTIONS', 255)
  commonAlerts.inputLengthTooShortMinPopup('SPECIAL_INSTRUCTIONS', 2)
  commonAlerts.unknownErrorPopup()
  await texts.changeLanguage('fr')
  // The same call as the first: the texts are looked up when the alert is raised.
  commonAlerts.inputLengthExceedsMaxPopup('SPECIAL_INSTRUCTIONS', 255)

  // The field's name is put in title case, both as the title and within the sentence, in French
  // too.
  expect(shown.map(({ title, message }) => [title, message])).toEqual([
    ['Special Instructions', 'Special Instructions exceeds the maximum number of characters, 255'],
    ['Special Instructions', 'Special Instructions is too short (minimum 2 characters).'],
    ['Error', 'An unknown error occurred'],
    ['Instructions Spéciales', 'Instructions Spéciales dépasse 255 caractères'],
  ])
})
