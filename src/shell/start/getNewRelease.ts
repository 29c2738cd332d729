import type { Services } from '../../foundation/services'

/** Tells people that the app has been updated. True: they have tapped to get the new one. */
export async function offerUpdate({ platform, texts }: Services): Promise<boolean | null> {
  const message = `${texts.sentence('THE_APP_HAS_BEEN_UPDATED')} ${texts.sentence('TAP_BELOW_TO_UPDATE_TO_THE_LATEST_VERSION')}`
  const buttons = [{ text: texts.t('UPDATE'), answer: true }]
  return platform.dialogs.alert({ title: texts.t('VERSION'), message, buttons })
}

/**
 * Follows when code of the app can't be had. Where that is because the web server has a new release, people get it, and
 * stay where they are.
 */
export async function getNewRelease(use: Services): Promise<void> {
  const { lifecycle } = use.platform
  if (!(await lifecycle.isReplaced())) return
  // At the start, the code of the alert may be missing, too.
  if (await offerUpdate(use).catch(() => true)) lifecycle.renew()
}
