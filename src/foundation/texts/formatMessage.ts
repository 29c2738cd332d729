import { IntlMessageFormat } from 'intl-messageformat'
import { fill, type TextValues } from './fill'

const formats = new Map<string, IntlMessageFormat>()

/**
 * Renders a text in message format: `{name}` and `{number, plural, one{# item} other{# items}}`.
 * A translation may still have the plain placeholders, which message format refuses: those get filled.
 */
export function formatMessage(text: string, language: string, values: TextValues = {}): string {
  try {
    return String(formatOf(text, language).format(withoutGaps(values)))
  } catch {
    return fill(text, values)
  }
}

function formatOf(text: string, language: string): IntlMessageFormat {
  const key = `${language} ${text}`
  const format = formats.get(key) ?? new IntlMessageFormat(text, language, undefined, { ignoreTag: true })
  formats.set(key, format)
  return format
}

/** The library throws for a value that the caller left out; here it counts as empty, as in the plain texts. */
function withoutGaps(values: TextValues): Record<string, string | number> {
  return new Proxy<Record<string, string | number>>(
    {},
    {
      has: () => true,
      get: (_target, name) => values[String(name)] ?? '',
    },
  )
}
