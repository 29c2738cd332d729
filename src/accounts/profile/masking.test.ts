import { expect, it } from 'vitest'
import { maskEmail, maskPhone } from './masking'

it.each([
  ['', ''],
  ['a', 'a'],
  ['abcdefg', 'axxxxxx'],
  ['a@b', 'a@x'],
  ['abcdefg@mail.example.co.uk', 'axxxxxx@xxxx.example'],
  ['@mail.example', '@xxxx.example'],
])('the address %j shows as %j', (email, masked) => {
  expect(maskEmail(email)).toBe(masked)
})

it.each([
  ['', ''],
  ['1234', '1234'],
  ['12345 678901', 'X2345 XX8901'],
  ['+44 (7700) 900417', '+44 (7700) XX0417'],
])('the number %j shows as %j', (phone, masked) => {
  expect(maskPhone(phone)).toBe(masked)
})
