import { expect, test } from 'vitest'
import { chooseFirstScreen, type StartFacts } from './firstScreen'

const link = { storeId: null, defaultOrderType: null, slug: '', deepLinkRedirectObject: null }
const usual: StartFacts = {
  kiosk: null,
  storeIds: [12, 13],
  link,
  guestReturns: false,
  firstLogin: false,
  anonymousLogin: false,
  hasBuilding: true,
}
const store = (screen: string, orderType: number) => ({ kind: 'store', screen, storeId: 12, orderType })

test.each<[string, Partial<StartFacts>, object]>([
  ['an ordinary start', {}, { kind: 'home' }],
  ['a kiosk whose store is named', { kiosk: { storeId: 13 } }, { kind: 'kiosk', storeId: 13 }],
  ['a kiosk that names none', { kiosk: { storeId: -1 } }, { kind: 'kiosk', storeId: 12 }],
  ['a kiosk of another site', { kiosk: { storeId: 99 } }, { kind: 'kioskWithoutStore' }],
  [
    'a kiosk before a link',
    { kiosk: { storeId: 13 }, link: { ...link, storeId: 12 } },
    { kind: 'kiosk', storeId: 13 },
  ],
  ['a link to a store', { link: { ...link, storeId: 12 } }, store('app.scan', 3)],
  ['a link to a place in a store', { link: { ...link, storeId: 12, slug: 'cafe' } }, store('app.store', 7)],
  [
    'a link to scan and go',
    { link: { ...link, storeId: 12, slug: 'cafe', defaultOrderType: 3 } },
    store('app.scan', 3),
  ],
  ['a link to hospitality', { link: { ...link, storeId: 12, defaultOrderType: 4 } }, store('app.store', 4)],
  [
    'a link with another order type',
    { link: { ...link, storeId: 12, defaultOrderType: 5 } },
    store('app.store', 7),
  ],
  [
    'a link to a screen, before a guest’s return',
    { guestReturns: true, link: { ...link, deepLinkRedirectObject: { link: 'app.perks', params: {} } } },
    { kind: 'link', screen: 'app.perks', params: {} },
  ],
  ['a guest who has signed in', { guestReturns: true }, { kind: 'guestReturns' }],
  [
    'a new guest without a site',
    { firstLogin: true, anonymousLogin: true, hasBuilding: false },
    { kind: 'guestCheckIn' },
  ],
  ['a guest of earlier without a site', { anonymousLogin: true, hasBuilding: false }, { kind: 'home' }],
])('%s', (_name, facts, screen) => {
  expect(chooseFirstScreen({ ...usual, ...facts })).toEqual(screen)
})
