import type { Services } from '../foundation/services'

/**
 * Goes one screen back. Where a link opened the app, nothing lies behind: then the loading screen knows where to begin.
 */
export function stepBack({ navigation }: Pick<Services, 'navigation'>): void {
  if (navigation.previous) navigation.back()
  else void navigation.go('app.loading', {}, { replace: true })
}
