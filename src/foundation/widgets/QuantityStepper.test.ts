// @vitest-environment jsdom
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { servicesKey } from '../screens/screen'
import type { Services } from '../services'
import QuantityStepper from './QuantityStepper.vue'

// The page never raises `quantity` itself, so the field's own text and the number given to it can
// differ for the whole test.
test('what people type stays theirs until they leave the field, which then shows how many there are', async () => {
  const name = ref('Soup')
  const wanted: number[] = []
  const stepper = { quantity: 1, typed: true, onType: (quantity: number) => wanted.push(quantity) }
  const page = document.createElement('div')
  createApp(() => h(QuantityStepper, { ...stepper, name: name.value }))
    .provide(servicesKey, { texts: { t: String } } as unknown as Services)
    .mount(page)
  const field = page.querySelector('input')!

  field.value = '12'
  field.dispatchEvent(new Event('input'))
  // Whatever changes meanwhile draws the field anew.
  name.value = 'Tomato soup'
  // The new name makes Vue render again with `quantity` still 1, which must not overwrite the 12.
  await nextTick()
  expect(field.value).toBe('12')

  // The basket takes no more than it has.
  field.dispatchEvent(new Event('change'))
  field.dispatchEvent(new Event('blur'))
  await nextTick()
  // Both `change` and `blur` were fired, yet 12 is asked for once, and the field returns to 1.
  expect([wanted, field.value]).toEqual([[12], '1'])
})
