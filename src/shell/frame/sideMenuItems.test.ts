import { expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { aStore } from '../../../testing/times'
import { SideMenuCtrl } from './SideMenuCtrl'
import { sideMenuItems } from './sideMenuItems'

type Site = Parameters<typeof sideMenuItems>

const always = ['SUPPORT', 'ABOUT']
const ofAnySite = ['LATEST_ORDER', 'ANNOUNCEMENTS', 'RECEIPTS', 'DIETARY_TRACKING']
const withPrices = ['PAYMENT_METHODS', 'LATEST_ORDER', 'ANNOUNCEMENTS', 'LOYALTY', 'REDEEM']
const everything =
  'RESERVATION_SLOTS PAYMENT_METHODS LATEST_ORDER AIFI_ORDERS JWO_ORDERS OFFLINE_ORDERS ANNOUNCEMENTS ' +
  'SUBSCRIPTIONS LOYALTY REDEEM SAVED_ADDRESSES GET_FREEBIES RECEIPTS DIETARY_TRACKING ' +
  'REORDER_CUSTOMER_HOME_PAGE SUPPORT ABOUT'
const store = (fields: object, buildingIdList = [1]) => aStore({ buildingIdList, ...fields })
const bare = { id: 1, pricesHidden: true, useLegacyHomePage: true }

it.each<[string, Site, string[]]>([
  ['nothing known', [null, [], false], always],
  ['a record without an id', [{}, [], false], ['REORDER_CUSTOMER_HOME_PAGE', ...always]],
  ['a site without prices', [bare, [], false], [...ofAnySite, ...always]],
  [
    'a plain site',
    [{ id: 1, useLegacyHomePage: true }, [], false],
    [...withPrices, 'RECEIPTS', 'DIETARY_TRACKING', ...always],
  ],
  [
    'stores of another site, and a flag that is a text',
    [bare, [store({ reserveSlots: true }, [2]), store({ reserveSlots: 'true' })], false],
    [...ofAnySite, ...always],
  ],
  [
    'addresses need no site',
    [null, [store({ distributionPostcode: 'E1' }, [])], false],
    ['SAVED_ADDRESSES', ...always],
  ],
  [
    'a shop without tills that the site has not switched on',
    [bare, [store({ aifiId: 5, aifiEnabled: true })], false],
    [...ofAnySite, ...always],
  ],
  [
    'everything',
    [
      { id: 1, aifiEnabled: true, eposAvailable: true, customerReferralLive: true },
      [
        store({ distributionPostcode: 'E1', amazonJwo: true }),
        store({ reserveSlots: true, aifiId: 5, aifiEnabled: true }),
      ],
      true,
    ],
    everything.split(' '),
  ],
])('%s', (_name, site, titles) => {
  expect(sideMenuItems(...site).map(({ title }) => title)).toEqual(titles)
})

it('leads a kiosk to printers where it can print', async () => {
  const { bluetooth, services } = await startSignedIn('session-of-kiosk')
  services.session.learn({ isKioskTablet: true })
  const titles = () => new SideMenuCtrl(services).entries.map(({ title }) => title)
  expect(titles()).toEqual(['PRINTER_SETTINGS', ...always])
  bluetooth.available = false
  expect(titles()).toEqual(always)
})
