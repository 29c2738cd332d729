/*
 * Words the order method and rating filters, and lets people change them. Both choosers write into
 * the filters object that they are given, so callers must pass their live state and not a copy.
 */
import type { Choice } from '../../foundation/screens/choose'
import { chooseOne, openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'

/** The filters that stores and receipts have in common. */
interface CommonFilters {
  /** The wanted way to order; empty: any. */
  orderMethod: string
  /** 0: any. */
  minimumRating: number
}

/**
 * The general text stands for an empty filter, and also for a chosen method that is not among the
 * methods offered.
 */
export const orderMethodText = (
  { texts }: Services,
  methods: readonly Choice[],
  { orderMethod }: CommonFilters,
): string => methods.find(({ id }) => id === orderMethod)?.name ?? texts.t('ORDER_METHOD')

export async function chooseOrderMethod(
  use: Services,
  life: Lifetime,
  methods: readonly Choice[],
  filters: CommonFilters,
): Promise<void> {
  const { texts } = use
  const chosen = await chooseOne(use, life, {
    title: texts.t('ORDER_METHOD'),
    choices: [{ id: '', name: texts.t('SELECT_ALL') }, ...methods],
    chosen: [filters.orderMethod],
  })
  // Must be ?? and not ||, since '' is the answer for all methods and has to replace the old one.
  filters.orderMethod = chosen ?? filters.orderMethod
}

export const ratingText = ({ texts }: Services, { minimumRating }: CommonFilters): string =>
  minimumRating > 0 ? `${texts.t('OVER')} ${minimumRating}` : texts.t('RATINGS')

export async function chooseRating(use: Services, life: Lifetime, filters: CommonFilters): Promise<void> {
  const question = { minimum: filters.minimumRating }
  const chosen = await openLate(use, life, () => import('./LeastRatingSheet.vue'), question)
  // Here 0 is a real answer too, and turns the filter off.
  filters.minimumRating = chosen ?? filters.minimumRating
}
