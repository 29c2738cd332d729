import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { SurveyCtrl } from './SurveyCtrl'
import SurveySheet from './SurveySheet.vue'

/** `id`: the survey's promotion. Whoever has seen a survey opens it again only by themselves. */
export async function openSurvey(use: Services, life: Lifetime, id: number): Promise<void> {
  const { platform, promotions } = use
  const survey = promotions.getPromotions().find((promotion) => promotion.id === id)
  if (survey?.type !== 'surveyPromotion') return
  await life.openOne(() => {
    promotions.setSurveyShown(id)
    return platform.windows.open(SurveySheet, { ctrl: new SurveyCtrl(use, survey) })
  })
}
