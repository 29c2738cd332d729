import type { Lifetime } from '../../foundation/screens/Lifetime'
import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import { SHAPE_POLL_INTERVAL_MS } from '../../foundation/settings/display'
import { ShapeFrame, type ShapeInbound } from './ShapeFrame'

/** Milliseconds after which a page that doesn't answer is worth a warning. */
const READY = 30_000

/** A survey in its window. The backend is told how far it is, now and then and when the window closes. */
export class ShapeCtrl {
  readonly frame: ShapeFrame
  readonly closing = new Busy()
  private loadedAt = Infinity
  private isFinished = false
  private hasWarned = false
  private stopAsking = () => {}

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    this.frame = new ShapeFrame(use.build.settings.hostedPages.SHAPE_ORIGIN)
  }

  /** Called for every page that loads in the frame. */
  pageLoaded(page: Pick<Window, 'postMessage'> | null): void {
    this.frame.attachToIframe(page)
    this.loadedAt = Date.now()
    this.stopAsking()
    this.stopAsking = this.life.every(SHAPE_POLL_INTERVAL_MS, () => void this.check())
  }

  /** Asks a last time how far the survey is. The window closes once this has resolved. */
  async finish(): Promise<void> {
    await this.closing.run(async () => {
      if (this.isFinished) return
      this.stopAsking()
      const inbound = await this.frame.sendRequestSurveyStatus('close_button')
      this.use.actions.record('shape survey status', {
        modal: 'iframeShapeModal',
        shapeSurveyStatus: inbound,
      })
      this.tell(inbound)
      this.isFinished = true
    })
  }

  private async check(): Promise<void> {
    const inbound = await this.frame.sendRequestSurveyStatus('manual_check')
    // While the window closes, `finish` reports the same answer.
    if (!this.life.ended && !this.closing.now && !this.isFinished) this.tell(inbound)
  }

  private tell(inbound: ShapeInbound): void {
    const { accountBackend, buildings, notices, texts } = this.use
    const closedAt = Date.now()
    const buildingId = buildings.getBuildingId()
    accountBackend.post('/shapeSurvey/save', { buildingId, inbound, closedAt }).catch(() => {})
    if (inbound.type === 'SURVEY_STATUS' || this.hasWarned || closedAt - this.loadedAt < READY) return
    this.hasWarned = true
    notices.toast(texts.t('WE_COULDNT_VERIFY_YOUR_SURVEY_STATUS'))
  }
}
