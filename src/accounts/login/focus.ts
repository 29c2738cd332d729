import { watch, type ComponentPublicInstance, type ShallowRef } from 'vue'

type Field = Readonly<ShallowRef<ComponentPublicInstance | null>>

export function focusOn(field: Field): void {
  field.value?.$el.querySelector('input').focus()
}

/** Leads keyboards and screen readers to a field as soon as it is what is missing. An open alert keeps the focus. */
export function focusWhen(field: Field, isMissing: () => boolean): void {
  watch(isMissing, (missing) => missing && afterAlert(() => focusOn(field)), { flush: 'post' })
}

function afterAlert(run: () => void): void {
  // The alert gives the focus back to where it was just after it has told that it went.
  if (document.querySelector('ion-alert'))
    addEventListener('ionAlertDidDismiss', () => setTimeout(run), { once: true })
  else run()
}
