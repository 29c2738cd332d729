import { watch, type ComponentPublicInstance, type ShallowRef } from 'vue'

type Field = Readonly<ShallowRef<ComponentPublicInstance | null>>

export function focusOn(field: Field): void {
  field.value?.$el.querySelector('input').focus()
}

/** Leads keyboards and screen readers to a field as soon as it is what is missing. */
export function focusWhen(field: Field, isMissing: () => boolean): void {
  watch(isMissing, (missing) => missing && focusOn(field), { flush: 'post' })
}
