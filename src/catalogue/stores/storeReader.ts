/*
 * Describes how a store from the backend is read into a ReceivedStore, which normaliseStore then
 * completes. Small readers for periods, rooms and holidays are built first and put together in
 * storeReader. A name that ends in `?` marks a field that may be missing.
 */
import {
  anId,
  anything,
  aNumber,
  atMost,
  aText,
  each,
  listOf,
  recordOf,
  tableOf,
  type Reader,
} from '../../foundation/values/reader'
import type {
  LinkedStorePaymentTender,
  MeetingRoom,
  OpeningPeriod,
  StoreOrderFee,
  StoreResource,
  StoreTable,
  TippingOption,
} from '../records/store'
import type { ReceivedHoliday, ReceivedHolidayPeriod, ReceivedStore } from './normaliseStore'

/**
 * Serves the plain list of opening periods as well as the lists inside typedOpeningPeriods. Only
 * the date may be missing.
 */
export const openingPeriodReader = recordOf<OpeningPeriod>({
  ...each(aNumber, 'startWeekdayId', 'endWeekdayId', 'startHour', 'startMinute', 'endHour', 'endMinute'),
  'date?': aText,
})

/**
 * Room ids may be numbers or text, so `anything` lets them through as they came; the cast only
 * informs the compiler.
 */
const meetingRoomReader = recordOf<MeetingRoom>({
  id: anything as Reader<string | number>,
  ...each(aText, 'name', 'roomType?', 'floor?', 'block?', 'iconFilename?', 'imageFilename?'),
  'subcategoryIds?': listOf(aNumber),
})

/** Reads a day: milliseconds, or `yyyy-mm-dd`. */
const day: Reader<string | number> = {
  // Gives undefined for what can't be a day. normaliseStore later calls toISOString on numbers,
  // which throws for a time out of range, so such numbers have to stop here.
  read(value) {
    // Whatever isn't a number becomes 0, which fails the check below unless the value is text.
    const milliseconds = typeof value === 'number' ? value : 0
    // getTime gives NaN for a number beyond the range of dates, and NaN counts as false, as does
    // 0. Text passes without a look at its form, and normaliseStore uses it as it stands.
    return typeof value === 'string' || new Date(milliseconds).getTime()
      ? (value as string | number)
      : undefined
  },
}

/**
 * A holiday may come without periods; normaliseStore then gives it an empty list.
 */
const holidayReader = recordOf<ReceivedHoliday>({
  'holidayOpeningPeriod?': listOf(
    recordOf<ReceivedHolidayPeriod>({
      date: day,
      ...each(aNumber, 'openHour', 'openMinute', 'closeHour', 'closeMinute'),
    }),
  ),
})

/** The most days ahead for which anybody orders. */
const LONGEST_PLAN = 1_000

/** Fields with prices, and others with which the app counts. */
const numbers = each(
  aNumber,
  'buildingId?',
  'ordinality?',
  'rating?',
  'latitude?',
  'longitude?',
  'dailyOrderCutOffHour?',
  'dailyOrderCutOffMinute?',
  'timeIntervalMinutes?',
  'maxOrdersPerTimeInterval?',
  'preparationTimeInSeconds?',
  'lowerPrepTime?',
  'upperPrepTime?',
  'minimumOrderAmount?',
  'paymentSetting?',
  'baseServiceFee?',
  'serviceFeePercent?',
  'serviceFeeTaxRate?',
  'perItemServiceFee?',
  'cutleryFee?',
  'cutleryTaxRate?',
  'perItemCutleryFee?',
  'donationIncrement?',
  'tippingIncrement?',
)

/**
 * One reader under many names, spread into storeReader below. Each name needs its `?`: without it,
 * a store that lacks the text would no longer fit.
 */
const texts = each(
  aText,
  'description?',
  'bannerMessage?',
  'phone?',
  'callingCode?',
  'managerEmail?',
  'website?',
  'addressLine1?',
  'addressLine2?',
  'postcode?',
  'country?',
  'currency?',
  'primaryImageFilename?',
  'secondaryImageFilename?',
  'hospitalityImageFilename?',
  'backgroundImageFilename?',
  'placeholderImageFilename?',
  'markerFilename?',
  'distributionPostcode?',
  'stripeAccountId?',
  'collectionPointName?',
  'defaultMeetingRoomIconFilename?',
  'donationImageFilename?',
  'charityMessage?',
  'popularSubcategoryName?',
  'popularSubcategoryPhotoFilename?',
  'favouritesSubcategoryName?',
  'favouritesSubcategoryPhotoFilename?',
  'offersSubcategoryName?',
  'offersSubcategoryPhotoFilename?',
  'mealDealSubcategoryName?',
  'mealDealSubcategoryPhotoFilename?',
)

/**
 * Only id and name have to be there. Fields such as prepTimeJson and the flags have no reader
 * here; normaliseStore parses the former, and storeDefaults fills in flags that are missing. The
 * three fields on days ahead are bound by LONGEST_PLAN.
 */
export const storeReader = recordOf<ReceivedStore & { id: number; name: string }>({
  id: anId,
  name: aText,
  ...texts,
  ...numbers,
  ...each(atMost(LONGEST_PLAN), 'maxOrderDaysInAdvance?', 'orderDaysInAdvance?', 'minOrderDaysInAdvance?'),
  ...each(listOf(aNumber), 'buildingIdList?', 'tagIds?', 'cuisineIds?', 'dietaryIds?', 'priceRange?'),
  ...each(listOf(meetingRoomReader), 'meetingRooms?', 'allMeetingRooms?'),
  ...each(listOf(recordOf<Record<string, unknown>>({})), 'subcategoryLimits?', 'subcategoryLimitsKiwi?'),
  'storeOptionalResources?': listOf(
    recordOf<StoreResource>(each(aText, 'fileName?', 'placeholderImageFilename?')),
  ),
  'openingPeriods?': listOf(openingPeriodReader),
  'typedOpeningPeriods?': tableOf(listOf(openingPeriodReader)),
  'holidays?': listOf(holidayReader),
  'storeTables?': listOf(recordOf<StoreTable>({ id: anId, name: aText })),
  'storeOrderFees?': listOf(recordOf<StoreOrderFee>({ orderType: aNumber, externalName: aText })),
  'linkedTesselTenders?': listOf(recordOf<{ id: number }>({ id: anId })),
  'linkedStorePaymentTenders?': listOf(recordOf<LinkedStorePaymentTender>({ id: anId })),
  'tippingOptions?': listOf(recordOf<TippingOption>({ id: aNumber, value: aNumber, type: aText })),
})
