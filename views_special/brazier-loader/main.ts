import { loadScript } from '../../src/foundation/loadScript'
import { settings } from '../settings'
import { answerApp } from '../shared/answerApp'

/** The widget in which issuers sign people in. */
interface Widget {
  onSuccess(signedIn: { realId?: string }): void
  onError(message: unknown): void
  load(place: string): void
}

/** Opens the issuer's widget. It may answer more than once: the newest answer replaces the one before. */
async function start(): Promise<void> {
  const answer = answerApp('ssoTokens')
  const user: unknown = JSON.parse(new URLSearchParams(location.search).get('userData') ?? '')
  await loadScript(settings.widgetLibrary)
  const { Auth } = globalThis as unknown as { Auth: new (user: unknown) => Widget }
  const widget = new Auth(user)
  widget.onSuccess = ({ realId = '' }) =>
    void answer({ brazierAction: 'success', realId: encodeURIComponent(realId) })
  widget.onError = () => {
    console.info('Triggered Failure')
    void answer({ brazierAction: 'fail', realId: '' })
  }
  widget.load('#auth')
}

void start()
