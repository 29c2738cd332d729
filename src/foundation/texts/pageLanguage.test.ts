/*
 * Checks that language and direction of a page follow a reactive state: at once at first, then
 * after `nextTick`, as Vue queues later runs of the effect.
 */
import { expect, test } from 'vitest'
import { nextTick, reactive } from 'vue'
import { showLanguageOnPage } from './pageLanguage'

test('the page turns round for Urdu, and back', async () => {
  const state = reactive({ language: 'en' })
  const page = { lang: '', dir: '' }
  showLanguageOnPage({ state }, page)
  expect(page).toEqual({ lang: 'en', dir: 'ltr' })
  state.language = 'ur'
  await nextTick()
  expect(page).toEqual({ lang: 'ur', dir: 'rtl' })
  state.language = 'fr'
  await nextTick()
  expect(page.dir).toBe('ltr')
})
