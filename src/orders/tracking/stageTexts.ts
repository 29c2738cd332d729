/*
 * Gives the texts for the steps of an order. `getStageDetails` looks the order type up in
 * `details` and falls back to the texts of an order ahead. The position in `stages` is the stage
 * number that `getStage` returns, so the order of the steps matters; a stage of -1 has no entry.
 */
import { COLLECTION_AT_SELECTED_TIME_STORES } from '../../foundation/settings/clients/orders'
import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Trade } from '../records/trade'

/** A step of an order, as its page shows it. */
interface StageText {
  /**
   * Counts from 0 or 1 depending on the order type, so it can't stand in for the stage number.
   */
  id: number
  name: TextKey
  /** The title while this is the step that the order has reached. */
  title: TextKey
  /** Words below the title, joined without a gap. They take `time` and `location`. */
  info: TextKey[]
}

interface OrderStageDetails {
  /** Texts by the stage number from 0 on. */
  stages: StageText[]
  /** The names show in capitals. */
  capitals?: true
}

/**
 * All keys after the second become `info`, in the order given.
 */
type Step = [name: TextKey, title: TextKey, ...info: TextKey[]]

/**
 * Numbers the steps upwards from `first`: with 1, the step at position 1 gets the id 2.
 */
const numbered = (first: number, ...steps: Step[]): StageText[] =>
  steps.map(([name, title, ...info], at) => ({ id: first + at, name, title, info }))

const collection: OrderStageDetails = {
  capitals: true,
  stages: numbered(
    1,
    ['ACCEPTED', 'YOUR_ORDER_IS_BEING_PREPARED', 'TRACK_THE_TIMER_TO_SEE_WHEN_YOUR_ORDER_WILL_BE_READY'],
    ['PREPARED', 'YOUR_ORDER_IS_PREPARED', 'YOUR_ORDER_HAS_BEEN_PREPARED'],
  ),
}

/**
 * Five steps for stages 0 to 4. Taking one out would shift the texts of all later stages.
 */
const delivery: OrderStageDetails = {
  capitals: true,
  stages: numbered(
    1,
    ['ACCEPTED', 'YOUR_ORDER_HAS_BEEN_ACCEPTED', 'HAS_ACCEPTED_YOUR_ORDER'],
    ['PREPARED', 'YOUR_ORDER_HAS_BEEN_PREPARED', 'HAS_PREPARED_YOUR_ORDER'],
    ['EN_ROUTE', 'YOUR_ORDER_IS_ON_THE_WAY', 'HAS_DISPATCHED_YOUR_ORDER'],
    ['ARRIVED', 'YOUR_ORDER_HAS_ARRIVED', 'HAS_ARRIVED_WITH_YOUR_ORDER'],
    ['DELIVERED', 'YOUR_ORDER_HAS_BEEN_DELIVERED', 'HAS_DELIVERED_YOUR_ORDER'],
  ),
}

/**
 * Ids start at 0 here. The exclamation mark is a key of its own, which works because `info` is
 * joined without a gap.
 */
const scanAndGo: OrderStageDetails = {
  stages: numbered(
    0,
    ['ACCEPTED', 'YOUR_ORDER_HAS_BEEN_ACCEPTED', 'YOUR_ORDER_HAS_BEEN_ACCEPTED'],
    ['PREPARED', 'ORDER_COMPLETE', 'YOUVE_SUCCESSFULLY_PURCHASED_YOUR_ITEMS', 'EXCLAMATION_MARK'],
  ),
}

const prepareOnArrival: OrderStageDetails = {
  stages: numbered(
    1,
    ['ACCEPTED', 'YOUR_ORDER_HAS_BEEN_ACCEPTED', 'ORDER_PREPARED_UPON_YOUR_ARRIVAL_LAST_PICKUP_AT__TIME'],
    ['PREPARED', 'YOUR_ORDER_IS_PREPARED', 'YOUR_ORDER_IS_COMPLETED'],
  ),
}

/**
 * A function, because the title of the prepared step depends on the store.
 */
const orderAhead = (prepared: TextKey): OrderStageDetails => ({
  stages: numbered(
    1,
    ['ACCEPTED', 'YOUR_ORDER_HAS_BEEN_ACCEPTED', 'YOUR_ORDER_WILL_BE_READY_AT__TIME_'],
    ['PREPARED', prepared, 'YOUR_ORDER_IS_READY_AT__TIME_'],
  ),
})

/**
 * Types left out, such as `hospitality` and `officeCollection`, get the texts of `orderAhead`, and
 * so does an unknown type.
 */
const details: Partial<Record<number, OrderStageDetails>> = {
  [ORDER_TYPE.collection]: collection,
  [ORDER_TYPE.eatIn]: collection,
  [ORDER_TYPE.delivery]: delivery,
  [ORDER_TYPE.scanAndGo]: scanAndGo,
  [ORDER_TYPE.scanAndGoToo]: scanAndGo,
  [ORDER_TYPE.prepareOnArrival]: prepareOnArrival,
}

/**
 * Orders of a type in the table share one object, so callers must not change what they get.
 */
export function getStageDetails({ type, storeId }: Trade): OrderStageDetails {
  // The same stores for which `readyAt` ignores an early completion, so title and time agree.
  const keptUntilItsTime = COLLECTION_AT_SELECTED_TIME_STORES.includes(storeId)
  return (
    details[type] ??
    orderAhead(
      keptUntilItsTime
        ? 'YOUR_ORDER_WILL_BE_READY_FOR_COLLECTION_AT_THE_SELECTED_TIME'
        : 'YOUR_ORDER_IS_PREPARED',
    )
  )
}
