import phone from '@lobehub/fluent-emoji-3d/assets/1f4f1.webp'
import apple from '@lobehub/fluent-emoji-3d/assets/1f34e.webp'
import card from '@lobehub/fluent-emoji-3d/assets/1f4b3.webp'
import clock from '@lobehub/fluent-emoji-3d/assets/23f1-fe0f.webp'
import coffee from '@lobehub/fluent-emoji-3d/assets/2615.webp'
import croissant from '@lobehub/fluent-emoji-3d/assets/1f950.webp'
import cupcake from '@lobehub/fluent-emoji-3d/assets/1f9c1.webp'
import gift from '@lobehub/fluent-emoji-3d/assets/1f381.webp'
import noodles from '@lobehub/fluent-emoji-3d/assets/1f35c.webp'
import receipt from '@lobehub/fluent-emoji-3d/assets/1f9fe.webp'
import sandwich from '@lobehub/fluent-emoji-3d/assets/1f96a.webp'
import scooter from '@lobehub/fluent-emoji-3d/assets/1f6f5.webp'
import star from '@lobehub/fluent-emoji-3d/assets/2b50.webp'
import taco from '@lobehub/fluent-emoji-3d/assets/1f32e.webp'

/** The advantages of the app, each with the pictures that show it. */
export const advantages = {
  selfCheckout: { text: 'SAVE_TIME_WITH_MOBILE_SELF_CHECKOUT', pictures: [phone, sandwich, apple] },
  orderAhead: { text: 'ORDER_AND_PAY_IN_ADVANCE_TO_SKIP_THE_QUEUES', pictures: [clock, coffee, croissant] },
  delivery: { text: 'ORDER_IN_FOOD_FROM_NEARBY_RESTAURANTS', pictures: [scooter, noodles, taco] },
  allInOne: {
    text: 'PAYMENT_RECEIPTS_LOYALTY_AND_REWARDS_ALL_IN_ONE_APP',
    pictures: [card, receipt, star],
  },
  offers: { text: 'EXCLUSIVE_APP_ONLY_OFFERS_AND_REWARDS', pictures: [gift, cupcake, star] },
} as const
