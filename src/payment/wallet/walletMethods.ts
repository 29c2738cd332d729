import { idFilterComparator } from '../../foundation/values/lists'
import type { PaymentMethod } from '../methods/paymentMethods'
import type { Provider } from '../providers'

type Methods = readonly Pick<PaymentMethod, 'id' | 'isCard'>[]

/** Id of the method that is marked as the default; empty: none. */
export function markedDefault(
  stored: string,
  methods: Methods,
  { marksAnyDefault }: Pick<Provider, 'marksAnyDefault'>,
): string {
  const wanted = methods.find(({ id }) => idFilterComparator(id, stored))
  if (wanted || !(stored || marksAnyDefault)) return wanted?.id ?? ''
  return firstCard(methods)
}

/** Id of the method that pays a top-up unless somebody chooses; empty: none can. */
export function firstMethod(stored: string, methods: Methods, features: Partial<Provider>): string {
  if (features.firstMethod === 'card') return firstCard(methods)
  const marked = features.firstMethod === 'default' ? markedDefault(stored, methods, features) : ''
  return marked || (methods[0]?.id ?? '')
}

const firstCard = (methods: Methods): string => (methods.find(({ isCard }) => isCard) ?? methods[0])?.id ?? ''
