import { useServices } from '../screens/screen'
import type { TextService } from './TextService'

/** The texts for a template. They change with the language while the screen is shown. */
export function useTexts(): Pick<TextService, 't' | 'sentence' | 'question' | 'lookUp' | 'message'> {
  const { texts } = useServices()
  return {
    t: (key, values) => texts.t(key, values),
    sentence: (key, values) => texts.sentence(key, values),
    question: (key, values) => texts.question(key, values),
    lookUp: (key, values) => texts.lookUp(key, values),
    message: (key, values) => texts.message(key, values),
  }
}
