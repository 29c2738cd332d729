import { useServices } from '../screens/screen'
import { dateText } from '../values/dateText'

/** A moment in the active language, after a pattern of `dateText`. Empty when nobody knows it. */
export function useDates(): (time: number | null | undefined, pattern: string) => string {
  const { texts } = useServices()
  return (time, pattern) => dateText(new Date(time ?? NaN), pattern, texts.state.language)
}
