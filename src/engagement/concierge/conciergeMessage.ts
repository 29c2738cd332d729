import type { TextKey } from '../../foundation/texts/keys'
import type { ConciergeServiceData, ConciergeServiceDetail } from './conciergeCatalogue'

/** What was entered, by the keys of the fields. A choice holds its text key. */
export type ConciergeEventDetails = Record<string, string | boolean | undefined>

/** The request as the concierge reads it: a line for each field that was filled in. */
export function conciergeMessage(
  service: Pick<ConciergeServiceData, 'name' | 'details'> | null,
  entered: ConciergeEventDetails,
  t: (key: TextKey) => string,
): string {
  const line = (name: TextKey, value: string) => (value ? [`${t(name)}: ${value}`] : [])
  const choice = (value: unknown) => (value ? t(value as TextKey) : '')
  const linesOf = ({ key, more, name, type }: ConciergeServiceDetail): string[] => {
    const value = entered[key]
    if (type === 'DROPDOWN') return line(name, choice(value))
    if (type !== 'TOGGLE') {
      const text = String(value ?? '').trim()
      return line(name, type === 'DATE_TIME' ? text.replace('T', ' ') : text)
    }
    if (!value) return []
    return [...line(name, t('YES')), ...(more ? line(more.name, choice(entered[more.key])) : [])]
  }
  const title = [t('CONCIERGE'), ...(service ? [t(service.name)] : [])].join(': ')
  return [title, ...(service?.details.flatMap(linesOf) ?? [])].join('\n')
}
