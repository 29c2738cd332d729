/*
 * Runs the split of a map address, the opening values of the form and the search for its first
 * empty field on plain records, with no services started.
 */
import { describe, expect, it } from 'vitest'
import { addressForm, whatIsMissing } from './addressForm'
import { pickedAddress } from './pickedAddress'

it.each([
  ['12 Quayside, Bristol , United Kingdom, Europe', ['12 Quayside', 'Bristol', 'United Kingdom']],
  ['Lighthouse', ['Lighthouse', '', '']],
  ['', ['', '', '']],
])('the address %j becomes lines', (formattedAddress, [description, addressLineOne, addressLineTwo]) => {
  // In the first row the space before a comma is trimmed and the fourth part, Europe, is dropped.
  // An empty string still splits into one empty part, and defaults fill the other two lines.
  const picked = pickedAddress({ formattedAddress, postcode: 'BS1' })
  expect(picked).toEqual({ description, addressLineOne, addressLineTwo, postcode: 'BS1' })
})

const found = { description: '12 Quayside', addressLineOne: 'Bristol', addressLineTwo: 'UK', postcode: 'BS1' }
/**
 * The id above 0 makes this a saved address, while `found` has none. The different description
 * shows which of the two the form was filled from.
 */
const home = { ...found, id: 4, name: 'Home', description: '3 Mill Lane', latitude: 51, longitude: -2 }

describe('the form opens with', () => {
  const map = { addressSearchedByUser: found, locationSetByUser: { lat: 53, lng: 0 } }

  it('what was found on the map', () => {
    const form = addressForm({ lastAddress: null, ...map })
    expect(form).toEqual({ ...found, name: '', deliveryInstructions: '', lat: 53, lng: 0 })
  })

  it('the saved address, and the place of the map where it has none', () => {
    // A latitude of 0 counts as none, so 53 comes from the map, while the longitude stays -2.
    const form = addressForm({ lastAddress: { ...home, latitude: 0 }, ...map })
    expect(form).toMatchObject({ name: 'Home', description: '3 Mill Lane', lat: 53, lng: -2 })
  })

  it('nothing when the screen is reached by its address', () => {
    const form = addressForm({ lastAddress: null, addressSearchedByUser: null, locationSetByUser: null })
    expect(form).toMatchObject({ name: '', postcode: '', lat: 0, lng: 0 })
  })
})

it.each([
  [{}, undefined, undefined],
  [{ name: '  ', postcode: '' }, 'name', 'NAME_CANNOT_BE_EMPTY'],
  [{ description: '' }, 'description', 'DESCRIPTION_CANNOT_BE_EMPTY'],
  [{ addressLineOne: '' }, 'addressLineOne', 'ADDRESS_CANNOT_BE_EMPTY'],
  [{ addressLineTwo: '', postcode: '' }, 'addressLineTwo', 'ADDRESS_CANNOT_BE_EMPTY'],
  [{ postcode: ' ' }, 'postcode', 'POSTCODE_CANNOT_BE_EMPTY'],
])('with %j it misses the %s', (fields, field, message) => {
  // The form starts complete, so each row empties just the fields it names. Rows with two empty
  // fields pin the order: name and addressLineTwo are reported before postcode.
  const form = addressForm({ lastAddress: home, addressSearchedByUser: null, locationSetByUser: null })
  const missing = whatIsMissing({ ...form, ...fields })
  expect([missing?.field, missing?.message]).toEqual([field, message])
})
