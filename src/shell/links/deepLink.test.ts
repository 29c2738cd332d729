import { expect, it } from 'vitest'
import { pathNames, routes, type RouteName } from '../../foundation/navigation/routes'
import { parseDeepLink } from './deepLink'
import { linkedScreen } from '../../foundation/navigation/linkedScreen'

const nothing: Parameters<typeof parseDeepLink>[1] = { menuItemLevelQrCodes: [], subcategoryCodeQrCodes: [] }
const parse = (path: string, waiting = nothing) => parseDeepLink(`https://links.example${path}`, waiting)
/** What an earlier link may have chosen. */
const replaced = { slug: '', tableIdFinal: '', tableIdType: '', defaultOrderType: null }
const store = (pending: object) => ({
  to: 'store',
  storeId: '12',
  pending: { ...replaced, storeId: 12, ...pending },
})
const place = (pending: object) => ({
  to: 'placeInStore',
  slug: 'café',
  pending: { ...replaced, slug: 'café', ...pending },
})
const opens = (deepLinkRedirectObject: object | null) => ({
  to: 'loading',
  pending: { deepLinkRedirectObject },
})

it.each<[string, object | null]>([
  ['/store/12', store({})],
  ['/store/12/', store({})],
  ['/store/12?orderType=5', store({ defaultOrderType: 5 })],
  ['/store/12?itemCode=A&subcategoryCode=B', store({ menuItemLevelQrCodes: ['A'] })],
  ['/store/12?itemCodes=A,B,A', store({ menuItemLevelQrCodes: ['A', 'B'] })],
  ['/store/12?itemCodes=A%2CB&eposCartCode=9', store({ menuItemLevelQrCodes: ['A', 'B'] })],
  ['/store/12?subcategoryCodes=A,B&subcategoryCode=C', store({ subcategoryCodeQrCodes: ['A', 'B'] })],
  ['/store/12?eposCartCode=9', store({ eposCartCode: '9' })],
  ['/store/everything', { to: 'store', storeId: 'everything', pending: { ...replaced, storeId: null } }],
  ['/store/caf%C3%A9/c-7', place({ tableIdType: 'collectionPoint', tableIdFinal: '7' })],
  ['/store/café/c-default', place({ tableIdType: 'collectionPoint', tableIdFinal: 'default' })],
  ['/store/café/t-12?orderType=4', place({ tableIdType: 'table', tableIdFinal: '12', defaultOrderType: 4 })],
  ['/store/café/x-7', place({ tableIdType: '', tableIdFinal: '' })],
  ['/building/3', { to: 'building', buildingId: '3' }],
  ['/login?t=a+b%3D=', { to: 'session', token: 'a+b==' }],
  [
    '/login?t=&magicLinkToken=m&username=maya%2Blunch%40site.example',
    { to: 'magicLink', magicLinkToken: 'm', email: 'maya+lunch@site.example' },
  ],
  ['/login?t=', null],
  ['/checkout?result=1', { to: 'paymentReturn', address: 'https://links.example/checkout?result=1' }],
  ['/pallet-home', { to: 'loading', pending: {} }],
  ['/somewhere', null],
  ['/store/%E0%A4%A', null],
  ['/support?link=app.perks', opens({ link: 'app.perks', params: {} })],
  [
    '/support?link=app.announcements&params={"announcementId":5,"unknown":1}',
    opens({ link: 'app.announcements', params: { announcementId: 5 } }),
  ],
  ['/support?link=app.store&params={"storeId":12}', opens({ link: 'app.store', params: { storeId: '12' } })],
  [
    '/support?link=app.favourites&params={"searchString":5}',
    opens({ link: 'app.favourites', params: { searchString: '5' } }),
  ],
  [
    '/support?link=app.latest-order&params={"orderId":"7","resumeOrder":true}',
    opens({ link: 'app.latest-order', params: { orderId: 7 } }),
  ],
  [
    '/support?link=app.latest-order&params={"orderId":"seven"}',
    opens({ link: 'app.latest-order', params: {} }),
  ],
  ['/support?link=app.store', opens(null)],
  ['/support?link=app.nowhere', opens(null)],
  ['/support?link=toString', opens(null)],
  ['/support?link=app.loading', opens(null)],
  ['/support?link=app.tac-accept', opens(null)],
  [
    '/support?link=app.login&params={"email":"maya@site.example","password":"p","magicLinkToken":"m","authToken":"t"}',
    opens({ link: 'app.login', params: { email: 'maya@site.example' } }),
  ],
  [
    '/support?link=app.store-checkout&params={"storeId":1,"hospitalityDetails":{"price":0}}',
    opens({ link: 'app.store-checkout', params: { storeId: '1' } }),
  ],
  [
    '/support?link=app.store-basket&params={"storeId":1,"useCutlery":true,"hospitalitySavedOrderId":7,"tippingAmount":9,"donationAmount":9,"orderNotes":"No salt"}',
    opens({
      link: 'app.store-basket',
      params: { storeId: '1' },
      wishes: { cutlery: true, savedOrderId: 7 },
    }),
  ],
])('%s', (path, link) => {
  expect(parse(path)).toEqual(link)
})

it('adds a single code to those of earlier links, once', () => {
  const waiting = { menuItemLevelQrCodes: ['A', 'B'], subcategoryCodeQrCodes: [] }
  expect(parse('/store/12?itemCode=C', waiting)).toEqual(store({ menuItemLevelQrCodes: ['A', 'B', 'C'] }))
  expect(parse('/store/12?itemCode=B', waiting)).toEqual(store({ menuItemLevelQrCodes: ['A', 'B'] }))
})

it('lets no link set what proves who somebody is, or what they pay', () => {
  const sensitive = /password|passcode|token|secret|code$|amount|price|cost|credit/i
  for (const [name, { defaults }] of Object.entries(routes)) {
    const needed = Object.fromEntries(pathNames(name as RouteName).map((key) => [key, 1]))
    const all = Object.fromEntries(Object.keys(defaults).map((key) => [key, 1]))
    const { params = {} } = linkedScreen(name, JSON.stringify({ ...all, ...needed })) ?? {}
    expect(
      Object.keys(params).filter((key) => sensitive.test(key)),
      name,
    ).toEqual([])
  }
})
