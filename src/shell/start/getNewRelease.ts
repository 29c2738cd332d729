import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'

/** Tells people that the app has been updated. True: they have tapped to get the new one. */
export async function offerUpdate({ platform, texts }: Services): Promise<boolean | null> {
  const message = `${texts.sentence('THE_APP_HAS_BEEN_UPDATED')} ${texts.sentence('TAP_BELOW_TO_UPDATE_TO_THE_LATEST_VERSION')}`
  const buttons = [{ text: texts.t('UPDATE'), answer: true }]
  return platform.dialogs.alert({ title: texts.t('VERSION'), message, buttons })
}

/** One at a time: where the code of the alert is missing, too, it would call for the next. */
const offering = new Busy()

/**
 * Follows when code of the app can't be had. Where that is because the web server has a new release, people get it, and
 * stay where they are.
 */
export const getNewRelease = (use: Services): Promise<void> =>
  offering.run(async () => {
    const { lifecycle } = use.platform
    if (!(await lifecycle.isReplaced())) return
    // Without its alert, it comes unasked, but once: between servers with different releases, that would go on and on.
    if (await offerUpdate(use).catch(() => !lifecycle.isRenewed())) lifecycle.renew()
  })
