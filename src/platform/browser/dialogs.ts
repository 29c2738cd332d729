import type { AlertDialog, Dialogs } from '../platform'
import { windowsAreOpen } from './arriving'

const overlays = () => import('./overlays')

async function showAlert<Answer>({
  title,
  message,
  buttons,
  dismissible,
  until,
}: AlertDialog<Answer>): Promise<Answer | null> {
  const { alertController, untilGone } = await overlays()
  await windowsAreOpen()
  const isClosable = dismissible || buttons.some(({ role }) => role === 'cancel')
  // The back button answers an alert that has a single button.
  const closing = isClosable ? 'closed' : buttons.length === 1 ? '0' : null
  const alert = await alertController.create({
    header: title,
    message,
    // The role tells afterwards which button it was; the style follows what the button does.
    buttons: buttons.map(({ text, role, onTap }, index) => ({
      text,
      role: String(index),
      cssClass: role,
      // What can't be taken back is kept from slow double taps as money is.
      htmlAttributes: role === 'destructive' ? { 'data-pays': '' } : undefined,
      handler: onTap,
    })),
    backdropDismiss: isClosable,
  })
  const leave = () => closing && void alert.dismiss(undefined, closing)
  const gone = untilGone(alert, leave)
  // Ionic lets Escape close only alerts that a tap beside them closes.
  if (!isClosable) alert.addEventListener('keydown', ({ key }) => key === 'Escape' && leave())
  await alert.present()
  void until?.then(() => alert.dismiss())
  const { role } = await gone
  const chosen = buttons[Number(role)] ?? buttons.find((button) => button.role === 'cancel')
  return chosen ? chosen.answer : null
}

export function browserDialogs(): Dialogs {
  /** The words of the open alerts, in small letters: the same alert may come with capitals, or without. */
  const inSight = new Set<string>()

  return {
    async alert(dialog) {
      const words = `${dialog.title}\n${dialog.message}`.toLowerCase()
      if (inSight.has(words)) return null
      inSight.add(words)
      return showAlert(dialog).finally(() => inSight.delete(words))
    },

    async prompt({ title, message, placeholder, value, kind, ok, cancel }) {
      const { alertController, untilGone } = await overlays()
      // Codes are asked for, too: the keyboard must not begin them with a capital.
      const inputmode = kind === 'digits' ? 'numeric' : 'text'
      const attributes = {
        'aria-label': title,
        autocapitalize: 'none',
        autocomplete: kind === 'digits' ? 'one-time-code' : 'off',
        enterkeyhint: 'done',
        inputmode,
      } as const
      const alert = await alertController.create({
        header: title,
        message,
        inputs: [{ name: 'text', type: 'text', placeholder, value, attributes }],
        buttons: [
          { text: cancel, role: 'cancel' },
          { text: ok, role: 'ok' },
        ],
        // People who tap beside it want to close the keyboard.
        backdropDismiss: false,
      })
      const gone = untilGone<{ values?: { text: string } }>(alert, () => void alert.dismiss())
      await alert.present()
      const input = alert.querySelector('input')
      // As one of the attributes above, it would be turned on, whatever its value.
      input?.setAttribute('autocorrect', 'off')
      input?.focus()
      input?.addEventListener('keydown', ({ key }) => {
        if (key === 'Enter') void alert.dismiss({ values: { text: input.value } }, 'ok')
      })
      alert.addEventListener('keydown', ({ key }) => key === 'Escape' && void alert.dismiss())
      const { data, role } = await gone
      return role === 'ok' ? (data?.values?.text ?? '') : null
    },

    toast(message, duration = 2500) {
      void import('./notice').then(({ showNotice }) => showNotice(message, duration))
    },
  }
}
