import type { Services } from './services'
import type { TextKey } from './texts/keys'

/** The alerts that many screens share. A field is named by the text key of its name. */
export class CommonAlertService {
  constructor(private readonly use: Services) {}

  inputLengthExceedsMaxPopup(fieldKey: TextKey, max: number): void {
    const { notices, texts } = this.use
    const field = texts.title(fieldKey)
    void notices.alert(texts.t('_FIELD__LENGTH_EXCEEDS__MAX_', { field, max }), field)
  }

  inputLengthTooShortMinPopup(fieldKey: TextKey, min: number): void {
    const { notices, texts } = this.use
    const field = texts.title(fieldKey)
    void notices.alert(texts.t('_FIELD__IS_TOO_SHORT_MINIMUM_IS__MIN__CHARACTERS', { field, min }), field)
  }

  /** Says the same as `tellNoNetwork` of `NoticesService`, but all of it in title case. */
  noNetworkPopup(): void {
    const { notices, texts } = this.use
    const message = texts.title('PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN')
    const title = texts.title('NO_NETWORK_CONNECTIVITY')
    void notices.alert(message + texts.t('FULL_STOP'), title)
  }

  unknownErrorPopup(): void {
    const { notices, texts } = this.use
    void notices.alert(texts.t('AN_UNKNOWN_ERROR_OCCURRED'), texts.t('ERROR'))
  }
}
