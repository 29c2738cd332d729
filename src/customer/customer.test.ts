/*
 * Checks how a customer's record is completed and how customer groups decide who sees an item. The
 * records of the table go through `customerReader` first and `normaliseCustomer` second, as raw
 * replies with nulls or numbers in place of text need the reader. The other tests call
 * `normaliseCustomer` directly with well-formed fields.
 */
import { describe, expect, it } from 'vitest'
import { customerHasMatchingCustomerGroup, customerReader, normaliseCustomer } from './customer'

describe('normaliseCustomer', () => {
  // Each row holds a name, the reply and the fields expected of it. A group without an id counts
  // as 0, so the ids 5, none, 5 become [5, 0]. Only one leading prefix is cut, which leaves `E::1`
  // of `C::E::1`.
  it.each([
    ['a missing family name', { firstName: 'Ann' }, { lastName: '', fullName: 'Ann ' }],
    [
      'groups without an id and repeated ones',
      { customerGroups: [{ id: 5 }, {}, { id: 5 }] },
      { customerGroupIds: [5, 0] },
    ],
    ['an employee', { employeeIdentifier: 'E::123' }, { employeeIdentifierClean: '123' }],
    ['two prefixes', { employeeIdentifier: 'C::E::1' }, { employeeIdentifierClean: 'E::1' }],
    ['an unknown prefix', { employeeIdentifier: 'X::9' }, { employeeIdentifierClean: 'X::9' }],
    ['display switched off', { showCalories: false }, { showCalories: false, showAllergensOnMenu: true }],
    ['a birthday in January', { birthdayMonth: 0 }, { birthdayMonth: 0, birthdayDay: null }],
    [
      'lists and texts sent as null',
      { allergies: null, employeeIdentifier: null },
      { allergies: [], employeeIdentifier: '' },
    ],
    [
      'an employee whose identifier is a number',
      { employeeIdentifier: 123 },
      { employeeIdentifierClean: '123' },
    ],
    [
      'a loyalty scheme without its counts',
      { concurrentLoyaltyCustomers: [{ concurrentLoyaltyId: 5, name: 'Tea', rewards: 2 }] },
      { concurrentLoyaltyCustomers: [{ concurrentLoyaltyId: 5, points: 0, pointsRequired: 0, rewards: 2 }] },
    ],
    ['fields without a default', { id: 7, building: 3 }, { id: 7, building: 3 }],
  ])('completes %s', (_what, reply, expected) => {
    // The reader gives no record without an id, hence the 1, which a row may override. Only the
    // fields that a row names are compared.
    expect(normaliseCustomer(customerReader.read({ id: 1, ...reply })!)).toMatchObject(expected)
  })

  it('gives each record lists of its own', () => {
    // With one default list shared by all records, this entry would turn up in the next one.
    normaliseCustomer({}).allergies.push({ allergenId: 1, allergic: true })
    expect(normaliseCustomer({}).allergies).toEqual([])
  })
})

it('shows an item for some customer groups to their members only', () => {
  const member = normaliseCustomer({ customerGroups: [{ id: 2 }] })
  expect(customerHasMatchingCustomerGroup(null, [])).toBe(true)
  // Without a customer no group can match, so only an item without groups shows.
  expect(customerHasMatchingCustomerGroup(null, [2])).toBe(false)
  expect(customerHasMatchingCustomerGroup(member, [1, 2])).toBe(true)
  expect(customerHasMatchingCustomerGroup(member, [1])).toBe(false)
})
