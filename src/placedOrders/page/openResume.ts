import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import ResumeSheet from './ResumeSheet.vue'

/** Asks whether people are at the store, whose kitchen waits for them. */
export function openResume(
  { platform }: Pick<Services, 'platform'>,
  order: { orderId: number; store: string },
): OpenWindow<boolean> {
  return platform.windows.open(ResumeSheet, order)
}
