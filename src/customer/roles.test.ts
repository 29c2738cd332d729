/*
 * Checks how the backend's role names become rights on the device, and when the kiosk's store and
 * settings count.
 */
import { expect, test } from 'vitest'
import { rolesOf } from './roles'

const kiosk = { storeId: 12, kioskConfiguration: { idle: 30 } }
/**
 * What an account without roles gets. Each case lays its differences over this and compares the
 * whole object, so a right granted by mistake fails too.
 */
const nobody = {
  isSelfServiceKioskRole: false,
  isEposRole: false,
  isKioskTablet: false,
  kioskStoreId: -1,
  kioskConfiguration: {},
  isDashboardRole: false,
  anonymousLogin: false,
}
const tablet = { isKioskTablet: true, kioskStoreId: 12, kioskConfiguration: { idle: 30 } }

// The reply names store 12 in each case, yet without a till or kiosk role the store stays -1. With
// both, the kiosk role wins.
test.each([
  [[], {}],
  [['EPOS_CUSTOMER', 'EPOS_MERCHANT'], { isSelfServiceKioskRole: true, ...tablet }],
  [['EPOS_MERCHANT', 'DASHBOARD'], { isEposRole: true, isDashboardRole: true, ...tablet }],
  [['GUEST'], { anonymousLogin: true }],
])('an account with the roles %j', (roles, expected) => {
  expect(rolesOf({ ...kiosk, roles })).toEqual({ ...nobody, ...expected })
})

test('a kiosk without settings has none, and its store is chosen later', () => {
  expect(rolesOf({ roles: ['EPOS_CUSTOMER'], storeId: null, kioskConfiguration: null })).toMatchObject({
    isKioskTablet: true,
    kioskStoreId: -1,
    kioskConfiguration: {},
  })
})
