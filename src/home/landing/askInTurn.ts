import { openDietaryOnboarding } from '../../accounts/dietary/openDietaryOnboarding'
import type { CustomerPromotion } from '../../catalogue/records/promotions'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { until } from '../../foundation/screens/until'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'

/** Answers true when it has shown something. */
type Ask = (use: Services, life: Lifetime) => Promise<boolean>

/** Questions that decide about the site, prices and warnings. They come first, and all of them are asked. */
const needed: readonly Ask[] = [
  async (use, life) => (await import('./site/askForSite')).askForSite(use, life),
  async (use, life) => (await import('./site/askForRole')).askForRole(use, life),
  async (use, life) => {
    await use.buildings.list()
    await openDietaryOnboarding(use, life)
    return false
  },
]

/** Questions that can wait. Only one of them comes in a visit. */
const canWait: readonly Ask[] = [
  async (use, life) =>
    (await import('../../payment/campusCard/offer/offerCampusCard')).offerCampusCard(use, life),
  askForRating,
  askForOpinion,
  async (use, life) => (await import('./news/tellOfUpdate')).tellOfUpdate(use, life),
]

/** Asks what the landing screen asks by itself, one window after the other, until people leave it. */
export async function askInTurn(use: Services, life: Lifetime): Promise<void> {
  // A question whose facts can't be had is skipped.
  const asks = (ask: Ask) => (life.ended ? false : ask(use, life).catch(() => false))
  for (const ask of needed) await asks(ask)
  for (const ask of canWait) if (await asks(ask)) return
}

async function askForRating(use: Services, life: Lifetime): Promise<boolean> {
  const { anonymousLogin, isKioskTablet } = use.session.state
  if (anonymousLogin || isKioskTablet) return false
  const order = await use.orderToRate.refreshLatestOrderToRate()
  const { openRating } = await import('../../placedOrders/rating/openRating')
  if (life.ended) return false
  await openRating(use, life, order, true)
  return true
}

async function askForOpinion(use: Services, life: Lifetime): Promise<boolean> {
  const survey = await firstUnseenSurvey(use, life)
  if (!survey) return false
  const { openSurvey } = await import('../../placedOrders/survey/openSurvey')
  await openSurvey(use, life, survey.id)
  return true
}

/** Milliseconds to wait for surveys. After the start of the app, they come a little later. */
const PATIENCE = 4_000

/** The first survey that the customer hasn't seen, if they can order here. */
async function firstUnseenSurvey({ buildings, promotions, stores }: Services, life: Lifetime) {
  const isUnseen = ({ id, questions, type }: CustomerPromotion) =>
    type === 'surveyPromotion' && !!questions?.length && !promotions.isSurveyShown(id)
  const find = () =>
    buildings.getBuildingId() !== null && stores.getStores().length
      ? promotions.getPromotions().find(isUnseen)
      : undefined
  await settledWithin(
    PATIENCE,
    until(life, () => !!find()),
  )
  return life.ended ? undefined : find()
}
