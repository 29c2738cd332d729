/*
 * Opens the feedback sheet through the life of the screen, with a new controller, so that its
 * entries start out empty.
 */
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { FeedbackCtrl } from './FeedbackCtrl'
import FeedbackSheet from './FeedbackSheet.vue'

export async function openFeedback(use: Services, life: Lifetime): Promise<void> {
  await life.openOne(() => use.platform.windows.open(FeedbackSheet, { ctrl: new FeedbackCtrl(use) }))
}
