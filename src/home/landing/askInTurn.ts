import { watch } from 'vue'
import { openDietaryOnboarding } from '../../accounts/dietary/openDietaryOnboarding'
import type { CustomerPromotion } from '../../catalogue/records/promotions'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'

type Ask = (use: Services, life: Lifetime) => Promise<unknown>

/** All that the landing screen asks by itself: one window at a time, and nothing once people have gone on. */
export async function askInTurn(use: Services, life: Lifetime): Promise<void> {
  for (const ask of [askForAllergies, askForRating, askForOpinion]) {
    // Where the backend has no answer, there is nothing to ask.
    if (!life.ended) await ask(use, life).catch(() => {})
  }
}

const askForAllergies: Ask = async (use, life) => {
  await use.buildings.list()
  await openDietaryOnboarding(use, life)
}

const askForRating: Ask = async (use, life) => {
  const { anonymousLogin, isKioskTablet } = use.session.state
  if (anonymousLogin || isKioskTablet) return
  const order = await use.orderToRate.refreshLatestOrderToRate()
  const { openRating } = await import('../../latestOrder/rating/openRating')
  await openRating(use, life, order, true)
}

const askForOpinion: Ask = async (use, life) => {
  const survey = await firstUnseenSurvey(use, life)
  const { openSurvey } = await import('../../latestOrder/survey/openSurvey')
  await openSurvey(use, life, survey.id)
}

/** Of a customer who can order here. After the start of the app, surveys come a little later. */
function firstUnseenSurvey({ buildings, promotions, stores }: Services, life: Lifetime) {
  const isUnseen = ({ id, questions, type }: CustomerPromotion) =>
    type === 'surveyPromotion' && !!questions?.length && !promotions.isSurveyShown(id)
  const find = () =>
    buildings.getBuildingId() !== null && stores.getStores().length
      ? promotions.getPromotions().find(isUnseen)
      : undefined
  return new Promise<CustomerPromotion>((resolve) => {
    life.onEnd(watch(find, (survey) => survey && resolve(survey), { immediate: true }))
  })
}
