/*
 * Describes the expected shape of promotions, surveys and meal deals as readers built from smaller
 * ones. A name ending in `?` marks a field that may be absent, and `each` gives several fields the
 * same reader. Inner readers are constants used at once by the outer ones, so they must be
 * declared above them.
 */
import { anId, aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'
import type { Received } from '../records/menu'
import type {
  CustomerPromotion,
  GivenAnswer,
  MealDeal,
  MealDealEligibilityGroup,
  MealDealEligibleItem,
  MenuItemPromotion,
  SurveyQuestion,
} from '../records/promotions'
import { openingPeriodReader } from '../stores/storeReader'

const questionReader = recordOf<SurveyQuestion>({
  ...each(aNumber, 'question_id', 'question_number', 'answer_type'),
  question_text: aText,
  'preDefinedAnswers?': listOf(recordOf<GivenAnswer>({ answer_id: aNumber, answer_text: aText })),
})

export const promotionReader = recordOf<CustomerPromotion>({
  id: anId,
  name: aText,
  ...each(aText, 'type?', 'link?', 'parameters?', 'imageFilename?'),
  ...each(aNumber, 'storeId?', 'fixedDiscount?', 'percentageDiscount?'),
  'validItems?': listOf(aNumber),
  'questions?': listOf(questionReader),
})

export const itemPromotionReader = recordOf<MenuItemPromotion>({
  ...each(aText, 'type', 'name'),
  ...each(aNumber, 'fixedDiscount?', 'percentageDiscount?'),
})

/**
 * A missing `premiumCharge` is accepted here, as `completeMealDeal` turns it into 0.
 */
const eligibleItemReader = recordOf<Received<MealDealEligibleItem>>(
  each(aNumber, 'menuItemId?', 'menuItemLevelId?', 'premiumCharge?'),
)

const groupReader = recordOf<Received<MealDealEligibilityGroup>>({
  'name?': aText,
  ...each(aNumber, 'eligibilityGroupId?', 'ordinality?', 'minSelection?', 'maxSelection?'),
  'menuItemData?': listOf(eligibleItemReader),
})

/**
 * Only `id` is required, so the type takes it out of `Received` and adds it back as a plain
 * number.
 */
export const mealDealReader = recordOf<Received<Omit<MealDeal, 'id'>> & { id: number }>({
  id: anId,
  ...each(aText, 'name?', 'description?', 'photoFilename?'),
  ...each(aNumber, 'price?', 'discountType?', 'fixedDiscount?', 'percentageDiscount?'),
  'menuItemModifierGroups?': listOf(groupReader),
  'openingPeriods?': listOf(openingPeriodReader),
})
