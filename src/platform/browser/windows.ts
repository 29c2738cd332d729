import type { Windows } from '../platform'

export function browserWindows(): Windows {
  return {
    open<Answer>(
      component: Parameters<Windows['open']>[0],
      props: Record<string, unknown>,
      look: Parameters<Windows['open']>[2] = {},
    ) {
      const { full = false, label, dismissible = true } = look
      const opened = import('./overlays').then(async ({ modalController }) => {
        const window = await modalController.create({
          component: component as Parameters<typeof modalController.create>[0]['component'],
          componentProps: { ...props, onClose: (answer?: Answer) => void window.dismiss(answer, 'answered') },
          cssClass: full ? 'window' : 'sheet',
          canDismiss: dismissible ? true : async (_data, role) => role === 'answered' || role === 'closed',
          ...(full ? {} : { breakpoints: [0, 1], initialBreakpoint: 1, handle: dismissible }),
          htmlAttributes: label ? { 'aria-label': label } : {},
        })
        await window.present()
        return window
      })
      return {
        answer: opened.then(async (window) => {
          const { data, role } = await window.onDidDismiss<Answer>()
          return role === 'answered' ? data : undefined
        }),
        close: () => void opened.then((window) => window.dismiss(undefined, 'closed')),
      }
    },
  }
}
