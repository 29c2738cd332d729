// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { writeLatinDigits } from './writeLatinDigits'

writeLatinDigits(document)

test.each([
  ['decimal', '۱٬۲۳۴٫۵۰', '1,234.50'],
  ['tel', '٠١١٧ ٤٩٦', '0117 496'],
  ['numeric', '１２', '12'],
  ['text', 'کمرہ ۱۲', 'کمرہ ۱۲'],
])('typed into a %s field: %s', (kind, typed, read) => {
  document.body.innerHTML = `<input inputmode="${kind}" />`
  const field = document.querySelector('input')!
  let heard = ''
  field.addEventListener('input', () => (heard = field.value))
  field.value = typed
  field.dispatchEvent(new Event('input', { bubbles: true }))
  expect(heard).toBe(read)
})

test('leaves alone what is still being composed, and reads it once it stands', () => {
  document.body.innerHTML = '<input inputmode="numeric" />'
  const field = document.querySelector('input')!
  const heard: string[] = []
  field.addEventListener('input', () => heard.push(field.value))
  field.value = '１２'
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }))
  field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  expect(heard).toEqual(['１２', '12'])
})
