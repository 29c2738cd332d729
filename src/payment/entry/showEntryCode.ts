/*
 * Turns the code of an operator into a window that closes itself. The operator's words, links and
 * time limit fill a reactive object that openCode shows, while a lifetime of its own carries the
 * clock and the listener at the door until the window is gone.
 */
import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { OpenWindow } from '../../platform/platform'
import { openCode } from '../codes/openCode'
import { operatorOf, type EntryCode, type Shop } from './operators'

/** Shows the code until the door has opened or its time is over. */
export async function showEntryCode(
  use: Services,
  life: Lifetime,
  shop: Shop,
  { sessionId, text }: EntryCode,
): Promise<void> {
  const { autonomousStores, build, notices, terms, texts } = use
  const { countsDown, heading, hint, lasts, note, reads } = operatorOf(shop)
  const end = Date.now() + lasts
  const shown = new Lifetime()
  let window: OpenWindow<void> | undefined

  /** The notes as the clock has them: a phone that sleeps meanwhile counts no seconds. */
  const notesNow = () => {
    // Rounded up, so 400 ms left still read as 1 second; never below 0.
    const seconds = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    const left = texts.t('QR_CODE_EXPIRES_IN__NUMBER__SECONDS', { number: `${seconds}` })
    return [...(note ? [texts.t(note)] : []), ...(countsDown ? [left] : [])]
  }
  const readPolicy = () => {
    // People who read the policy aren't at the door.
    window?.close()
    notices.openLink(build.settings.AIFI_PRIVACY_POLICY_URL)
  }
  const privacy = { name: texts.t('PRIVACY_POLICY'), open: () => terms.open('privacyPolicy') }
  const conditions = { name: texts.t('TERMS_AND_CONDITIONS'), open: () => terms.open('termsAndConditions') }
  // Shallow, so the notes have to be replaced as a whole for the window to notice.
  const code = shallowReactive({
    title: texts.t(heading),
    text,
    hint: hint ? texts.t(hint) : '',
    notes: notesNow(),
    links:
      reads && { operatorPolicy: [{ ...privacy, open: readPolicy }], terms: [conditions, privacy] }[reads],
  })
  await openCode(use, life, code, (opened) => {
    window = opened
    // Not every operator gives a visit's id; without one, only the clock or people close the
    // window.
    if (sessionId) shown.onEnd(autonomousStores.aifiEntryListener(opened, sessionId))
    shown.every(1_000, () => {
      code.notes = notesNow()
      if (Date.now() >= end) opened.close()
    })
  })
  // Reached however the window closed; stops the clock and the listener.
  shown.end()
}
