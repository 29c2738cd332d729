import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { buildShapeUrl } from './shapeAddress'
import { ShapeCtrl } from './ShapeCtrl'
import ShapeSheet from './ShapeSheet.vue'

/** Opens the surveys of the site, which aren't for guests. */
export async function openShape(use: Services, life: Lifetime): Promise<void> {
  const { actions, build, buildings, customer, notices, platform, session, texts } = use
  actions.record('click go to page', { page: 'shape' })
  if (session.state.anonymousLogin) {
    await notices.alert(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_FOR_GUEST_USERS'), texts.t('SHAPE'))
    return
  }
  const known = customer.load()
  const buildingId = buildings.getBuildingId() ?? known?.building
  if (!known?.id || !buildingId || buildingId < 1) {
    await notices.alert(texts.t('UNABLE_TO_OPEN_SHAPE___'), texts.t('SHAPE'))
    return
  }
  const address = await buildShapeUrl(build.settings.hostedPages.SHAPE_ORIGIN, known.id, buildingId)
  const ctrl = new ShapeCtrl(use, life)
  const mayClose = async () => {
    await ctrl.finish()
    return true
  }
  await life.openOne(() => platform.windows.open(ShapeSheet, { ctrl, address }, { dismissible: mayClose }))
}
