import { anyReply } from '../../foundation/http/HttpService'
import type { Services } from '../../foundation/services'
import type { Reader } from '../../foundation/values/reader'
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

/** Tells the backend what customers think of their orders and of the app. */
export class RatingService {
  constructor(private readonly use: Services) {}

  /** A rating of -1: the customer was asked, and doesn't want to say. */
  setTradeRating(tradeId: number, rating: Rating): Promise<unknown> {
    return this.use.accountBackend.post('/trade/rate', { tradeId, ...rating })
  }

  setRatingPreference(pauseUntilTime: number, pauseReasonId: number): Promise<unknown> {
    return this.use.accountBackend.post('/trade/ratingPreference', { pauseUntilTime, pauseReasonId })
  }

  setAppRating({ ratingAreas, ...rating }: Rating): Promise<unknown> {
    const areas = ratingAreas.map(({ id, name, selected }) => ({ id, name, selected }))
    return this.use.accountBackend.post('/support/rateApp', { ...rating, ratingAreas: areas })
  }

  shouldPromptReview(): Promise<{ shouldPromptReview?: boolean } | null> {
    return this.use.accountBackend.get('/customer/shouldPromptReview')
  }

  /** An empty answer: the app store keeps to itself whether people have written. */
  reviewPromptAttempted(answer: ReviewState, reader: Reader<ReviewState> = anyReply): Promise<ReviewState> {
    return this.use.accountBackend.post('/customer/reviewPromptAttempted', answer, reader)
  }
}
