import { watch, type ComponentPublicInstance, type ShallowRef } from 'vue'

type Field = Readonly<ShallowRef<ComponentPublicInstance | null>>

function focusOn(field: Field): void {
  field.value?.$el.querySelector('input').focus()
}

/** Moves the focus to a field as soon as it is the one to fill in. An open alert keeps it until it closes. */
export function focusWhen(field: Field, isMissing: () => boolean): void {
  watch(isMissing, (missing) => missing && afterAlert(() => focusOn(field)), { flush: 'post' })
}

function afterAlert(run: () => void): void {
  // Right after this event, the alert gives the focus back to where it was. Ours has to come later.
  if (document.querySelector('ion-alert'))
    addEventListener('ionAlertDidDismiss', () => setTimeout(run), { once: true })
  else run()
}
