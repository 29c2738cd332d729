import type { Services } from '../../foundation/services'
import { aFlag, aText, each, recordOf } from '../../foundation/values/reader'
import type { RatingArea } from './ratingAreas'

export interface Rating {
  /** 1 to 5 stars. */
  rating: number
  ratingAreas: readonly RatingArea[]
  ratingComments: string
  anonymousRating: boolean
}

/** What the backend keeps of the customer's reviews in the app stores. */
export interface ReviewState {
  reviewOptOut?: boolean
  hasAlreadyReviewed?: boolean
  lastReviewPromptAttempt?: string
}

const reviewReader = recordOf<ReviewState>({
  ...each(aFlag, 'reviewOptOut?', 'hasAlreadyReviewed?'),
  'lastReviewPromptAttempt?': aText,
})

/** What customers think of their orders and of the app. */
export class RatingService {
  constructor(private readonly use: Pick<Services, 'accountBackend'>) {}

  setTradeRating(tradeId: number, rating: Rating): Promise<unknown> {
    return this.use.accountBackend.post('/trade/rate', { tradeId, ...rating })
  }

  /** The customer was asked, and doesn't want to say. */
  dismissTradeRating(tradeId: number): void {
    const nothing = { rating: -1, ratingAreas: [], ratingComments: '', anonymousRating: false }
    this.setTradeRating(tradeId, nothing).catch(() => {})
  }

  setRatingPreference(pauseUntilTime = 0, pauseReasonId = 0): Promise<unknown> {
    return this.use.accountBackend.post('/trade/ratingPreference', { pauseUntilTime, pauseReasonId })
  }

  setAppRating({ ratingAreas, ...rating }: Rating): Promise<unknown> {
    const areas = ratingAreas.map(({ id, name, selected }) => ({ id, name, selected }))
    return this.use.accountBackend.post('/support/rateApp', { ...rating, ratingAreas: areas })
  }

  async shouldPromptReview(): Promise<boolean> {
    const reply = await this.use.accountBackend.get<{ shouldPromptReview?: boolean }>(
      '/customer/shouldPromptReview',
    )
    return reply?.shouldPromptReview === true
  }

  /** An empty answer: the app store keeps it to itself. */
  async reviewPromptAttempted(answer: ReviewState): Promise<ReviewState> {
    const reply = await this.use.accountBackend.post('/customer/reviewPromptAttempted', answer, reviewReader)
    return reply ?? {}
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly ratings: RatingService
  }
}
