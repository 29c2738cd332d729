import type { Site } from '../backend/site/site'
import { fillMenu } from './largeMenu'
import { addOrders, LARGE_ORDER, moveOrder, placeLargeOrder } from './largeOrders'
import { addKitchens, addModifiers, addOutlets, markDishes } from './largeSite'
import { personAt } from '../testing/people'

/** An element, perhaps with this text. */
export interface Result {
  shows: string
  says?: string
}

/** What a tap brings, or news of the site. */
interface Tap extends Result {
  /** The button, by the beginning of its name; or what happens while somebody looks. */
  on: string | ((site: Site) => void)
}

/** How to see a page's speed: where it starts and what, by its selector, is the first thing of use on it. */
export interface Page {
  path: string
  useful: string
  tap: Tap
  /** A tap that leads to where the other one is measured. */
  before?: Tap
  /** What scrolls, where there is enough for it. */
  scrolls?: string
}

export interface Screen {
  name: string
  prepare?: (site: Site) => void
  /** An address that leaves something on the phone before each round. */
  visited?: string
  app: Page
  /** The same content in plain Vue: a page of `bench/yardstick/`. */
  yardstick: Page
  /** How many times as long as the yardstick the screen may take, in the same run. */
  atMost: { useful?: number; tap: number; frame?: number }
}

const showBowls = { on: 'Bowls', shows: 'button[aria-label="Add Smoky aubergine bowl"]' }

const menuOf = (dishes: number): Screen => ({
  name: `Menu of ${dishes} dishes`,
  prepare: (site) => fillMenu(site, 11, dishes),
  app: {
    path: '/app/store/11',
    useful: 'article h3',
    tap: showBowls,
    scrolls: '.content',
  },
  yardstick: {
    path: '/#menu',
    useful: 'article h3',
    tap: showBowls,
    scrolls: '.content',
  },
  atMost: { useful: 1.3, tap: 1.5, frame: 2 },
})

// The last unit has a bin instead of a minus.
const addBowl = { on: 'Increase Garden bowl', shows: 'button[aria-label="Decrease Garden bowl"]' }
const addSandwich = {
  on: 'Increase Cheddar and chutney',
  shows: 'button[aria-label="Decrease Cheddar and chutney"]',
}
const useNoCredit = {
  on: 'Decrease Pay with Credit',
  shows: '[aria-label="Decrease Pay with Credit"]:is(:disabled, [aria-disabled=true])',
}
const checkout = {
  visited: '/partner/_demo/basket?with=desk',
  app: {
    path: '/app/store-checkout/11',
    // The main button has such a part, too, as long as it is busy.
    useful: '.amount [role=status]',
    tap: useNoCredit,
  },
  yardstick: {
    path: '/#checkout',
    useful: 'footer p',
    tap: useNoCredit,
  },
  atMost: { useful: 3, tap: 2.5 },
}
const showOpen = { on: 'Open Now', shows: 'button[aria-pressed="true"]' }
const openDish = { on: 'Turkey club', shows: '[role=checkbox]' }
const isAccepted = { on: moveOrder(3), shows: 'h2', says: 'Your order has been accepted' }
const waitsAgain = { on: moveOrder(1), shows: 'h2', says: 'Waiting for the store' }
const showCompleted = { on: 'Completed', shows: 'li button', says: 'Reorder' }
const chooseTopping = { on: 'Topping 3', shows: 'button', says: '£6.20' }

/** The next full hour: past slots are gone. */
const soon = String(Math.min(23, new Date().getHours() + 1)).padStart(2, '0')
const chooseSlot = { on: soon, shows: 'footer button', says: 'Reserve' }

/** Screens, each opened by a person who used the app before. A further screen is a further entry. */
export const screens: Screen[] = [
  {
    name: 'Landing screen',
    app: {
      path: '/',
      // The loading screen has a title for screen readers alone.
      useful: '.screen h1',
      tap: { on: 'More', shows: 'ion-menu li' },
    },
    yardstick: {
      path: '/',
      useful: 'h1',
      tap: { on: 'More', shows: '.menu li' },
    },
    atMost: { useful: 2, tap: 4 },
  },
  {
    name: 'Basket of 30 lines',
    visited: '/partner/_demo/basket?with=party',
    app: {
      path: '/app/store-basket/11',
      useful: 'li h3',
      tap: addBowl,
    },
    yardstick: {
      path: '/#basket',
      useful: 'li h3',
      tap: addBowl,
    },
    atMost: { useful: 2, tap: 2 },
  },
  {
    name: 'Scan and go with 30 lines',
    visited: '/partner/_demo/basket?with=shelf',
    app: {
      path: '/app/home/scan?storeId=15',
      useful: 'li h3',
      tap: addSandwich,
    },
    yardstick: {
      path: '/#basket',
      useful: 'li h3',
      tap: addBowl,
    },
    atMost: { useful: 2, tap: 2 },
  },
  {
    name: 'The same basket, from the tap that opens it',
    visited: '/partner/_demo/basket?with=party',
    app: {
      path: '/app/store/11',
      useful: 'article h3',
      // What goes well with the dish stands on the way.
      before: { on: '30', shows: 'li h3' },
      tap: { on: 'No, thanks', shows: 'ul[aria-label="Basket contents"] h3' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'View cart', shows: 'li h3' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: 'Dish with 60 modifiers',
    prepare: addModifiers,
    app: {
      path: '/app/store/11',
      useful: 'h3 button',
      tap: openDish,
    },
    yardstick: {
      path: '/#dish',
      useful: 'h3 button',
      tap: openDish,
    },
    atMost: { tap: 2 },
  },
  {
    name: 'A choice until its price shows',
    prepare: addModifiers,
    app: {
      path: '/app/store/11',
      useful: 'h3 button',
      before: openDish,
      tap: chooseTopping,
    },
    yardstick: {
      path: '/#dish',
      useful: 'h3 button',
      before: openDish,
      tap: chooseTopping,
    },
    atMost: { tap: 1.3 },
  },
  { name: 'Checkout', ...checkout },
  {
    name: 'Checkout where Nets takes the money',
    prepare: ({ buildings }) => void (buildings.find(({ id }) => id === 1)!.paymentProvider = { id: 11 }),
    ...checkout,
  },
  {
    name: 'The same checkout, from the tap that opens it',
    visited: '/partner/_demo/basket?with=desk',
    app: {
      path: '/app/store-basket/11',
      useful: 'li h3',
      tap: { on: 'Proceed to Checkout', shows: '.amount [role=status]', says: 'Amount to Pay' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Proceed to Checkout', shows: 'footer p' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: 'The usual, from the tap on its card',
    app: {
      path: '/',
      useful: '.screen h1',
      tap: { on: 'Garden bowl', shows: 'ion-modal ul h3' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Garden bowl', shows: 'h3' },
    },
    atMost: { tap: 2.5 },
  },
  {
    name: 'Wallet',
    app: {
      path: '/',
      useful: '.screen h1',
      tap: { on: 'Credit', shows: '.credit [role=status]' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Credit', shows: '.balance' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: 'Loyalty, from the tap in the side menu',
    app: {
      path: '/',
      useful: '.screen h1',
      before: { on: 'More', shows: 'ion-menu li' },
      tap: { on: 'Loyalty', shows: '.loyalty-card' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Loyalty', shows: '.card' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: 'Slots of a day',
    // Whoever opens the screen is at the site.
    prepare: (site) => void site.stores.find(({ id }) => id === 42)!.buildingIdList.push(1),
    app: {
      path: '/app/reserve-slots/42',
      useful: '.slots label',
      tap: chooseSlot,
    },
    yardstick: {
      path: '/#slots',
      useful: '.slots button',
      tap: chooseSlot,
    },
    atMost: { useful: 2, tap: 2 },
  },
  {
    name: 'Top-up window',
    app: {
      path: '/app/payment',
      useful: '.credit [role=status]',
      // The amount stands first.
      tap: { on: 'Top up', shows: 'ion-modal .list-row' },
    },
    yardstick: {
      path: '/#wallet',
      useful: '.balance',
      tap: { on: 'Top up', shows: '.sheet label' },
    },
    atMost: { tap: 3 },
  },
  {
    name: 'Card form, from the tap that opens it',
    prepare: (site) => {
      // The form asks where the card is billed, too.
      personAt(site, 'Maya').customer.building = 11
    },
    app: {
      path: '/app/payment/jp',
      useful: '.credit [role=status]',
      tap: { on: 'Add bank card', shows: '[data-field=email] input' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Add bank card', shows: 'form input' },
    },
    atMost: { tap: 2 },
  },
  {
    name: 'New stage of an order of 30 lines',
    prepare: (site) => placeLargeOrder(site, 30),
    app: {
      path: `/app/latest-order?orderId=${LARGE_ORDER}`,
      useful: 'li .price',
      before: waitsAgain,
      tap: isAccepted,
    },
    yardstick: {
      path: '/#order',
      useful: 'li .price',
      before: waitsAgain,
      tap: isAccepted,
    },
    atMost: { useful: 1.3, tap: 1.5 },
  },
  {
    name: '300 orders',
    prepare: (site) => addOrders(site, 300),
    app: {
      path: '/app/latest-order',
      useful: '[data-order] button',
      tap: showCompleted,
    },
    yardstick: {
      path: '/#orders',
      useful: 'li button',
      tap: showCompleted,
    },
    atMost: { useful: 1.3, tap: 1.5 },
  },
  {
    name: '300 receipts',
    prepare: (site) => addOrders(site, 300),
    app: {
      path: '/',
      useful: '.screen h1',
      tap: { on: 'Receipts', shows: 'article h2' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Receipts', shows: 'li h2' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: '300 stores',
    prepare: (site) => addOutlets(site, 300 - site.stores.length),
    app: {
      path: '/app/home',
      useful: 'article h2',
      tap: showOpen,
      scrolls: '.content',
    },
    yardstick: {
      path: '/#stores',
      useful: 'article h2',
      tap: showOpen,
      scrolls: '.content',
    },
    atMost: { useful: 1.5, tap: 1.5, frame: 4 },
  },
  {
    name: '30 favourite dishes',
    prepare: (site) => markDishes(site, 30),
    app: {
      path: '/',
      useful: '.screen h1',
      tap: { on: 'go to favourites', shows: 'article h3' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Favourites', shows: 'article h3' },
    },
    atMost: { tap: 1.5 },
  },
  {
    name: 'Search for a dish among 3000, of 20 outlets',
    prepare: (site) => addKitchens(site, 20, 150),
    app: {
      path: '/app/home',
      useful: 'article h2',
      before: { on: 'Search', shows: '[type=search]' },
      tap: { on: 'Salad', shows: 'article h3' },
    },
    yardstick: {
      path: '/#open',
      useful: 'h1',
      tap: { on: 'Salad', shows: 'article h3' },
    },
    atMost: { tap: 1.5 },
  },
  menuOf(300),
  menuOf(2000),
]
