import type { Directive } from 'vue'
import { useServices } from '../screens/screen'

/** Enter closes the keyboard instead of adding a line or sending a form. `const vIosDoneHandler = useIosDoneHandler()`. */
export function useIosDoneHandler(): Directive<HTMLElement> {
  const use = useServices()
  return {
    created(element) {
      element.addEventListener('keydown', (press) => {
        // Enter also chooses a word while one is being composed, as in Japanese.
        if (press.key !== 'Enter' || press.isComposing) return
        press.preventDefault()
        use.notices.hideKeyboard()
      })
    },
  }
}
