import { formatNumber } from '../values/money'
import { onceEach } from '../values/onceEach'
import type { TextValues } from './fill'

/** `{{name}}`, `{name}`, `{name, plural, …}` with its forms, whose texts may hold further names, and `#`. */
const PLACES =
  /\{\{\s*(\w+)\s*\}\}|\{\s*(\w+)\s*(?:,\s*plural\s*,((?:[^{}]|\{(?:[^{}]|\{[^{}]*\})*\})*))?\}|#/g
const FORMS = /([\w=]+)\s*\{((?:[^{}]|\{[^{}]*\})*)\}/g

/** Making these rules takes longer than writing a dozen texts. */
const pluralRulesOf = onceEach((language: string) => new Intl.PluralRules(language))

/**
 * Renders a text in message format: `{name}` and `{number, plural, one{# item} other{# items}}`. A translation may
 * still have the plain placeholders. A missing value leaves nothing behind.
 */
export function formatMessage(
  text: string,
  language: string,
  values: TextValues = {},
  count?: number,
): string {
  return text.replace(PLACES, (place, plain?: string, name?: string, forms?: string) => {
    if (place === '#') return count === undefined ? place : written(count, language)
    const value = values[plain ?? name ?? ''] ?? ''
    return forms === undefined
      ? String(value)
      : formatMessage(formFor(Number(value), forms, language), language, values, Number(value))
  })
}

/** English numbers come without the browser's help, as prices do. */
const written = (count: number, language: string): string =>
  language === 'en' ? formatNumber(count, { decimal: '.', group: ',' }) : count.toLocaleString(language)

function formFor(count: number, forms: string, language: string): string {
  const texts = new Map(Array.from(forms.matchAll(FORMS), ([, form, text]) => [form, text]))
  const form = pluralRulesOf(language).select(count)
  return texts.get(`=${count}`) ?? texts.get(form) ?? texts.get('other') ?? ''
}
