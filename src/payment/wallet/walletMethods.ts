import { idFilterComparator } from '../../foundation/values/lists'
import type { PaymentMethod } from '../methods/paymentMethods'
import type { Provider } from '../providers'

type Methods = readonly Pick<PaymentMethod, 'id' | 'isCard'>[]

/** What is marked as the default; empty: nothing. */
export function markedDefault(
  stored: string,
  methods: Methods,
  { marksAnyDefault }: Pick<Provider, 'marksAnyDefault'>,
): string {
  const wanted = methods.find(({ id }) => idFilterComparator(id, stored))
  if (wanted || !(stored || marksAnyDefault)) return wanted?.id ?? ''
  return firstCard(methods)
}

/** What pays a top-up unless somebody chooses; empty: nothing can. */
export function firstMethod(stored: string, methods: Methods, features: Partial<Provider>): string {
  if (features.firstMethod === 'card') return firstCard(methods)
  const marked = features.firstMethod === 'default' ? markedDefault(stored, methods, features) : ''
  return marked || (methods[0]?.id ?? '')
}

const firstCard = (methods: Methods): string => (methods.find(({ isCard }) => isCard) ?? methods[0])?.id ?? ''
