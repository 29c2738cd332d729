import {
  h,
  nextTick,
  onErrorCaptured,
  shallowReactive,
  Teleport,
  type FunctionalComponent,
  type VNode,
} from 'vue'

type Modal = Awaited<ReturnType<(typeof import('./overlays'))['modalController']['create']>>

/**
 * Draws the contents of Ionic's windows within the app. Ionic's own way would need its frame from the first moment on.
 */
export function windowContents() {
  const windows = shallowReactive(new Map<HTMLElement, (tellBroken: () => void) => VNode>())
  const delegate: NonNullable<Modal['delegate']> = {
    async attachViewToDom(window, component, props: { onClose?: () => void } = {}, classes = []) {
      const place = document.createElement('div')
      place.classList.add(...classes)
      window.append(place)
      // The key keeps a content the same when a window below it goes.
      const key = Symbol()
      const content = () => h(component, props)
      windows.set(place, (tellBroken) => {
        const onBroken = () => {
          props.onClose?.()
          tellBroken()
        }
        return h(Teleport, { key, to: place }, h(Guarded, { content, place, onBroken }))
      })
      await nextTick()
      return place
    },
    async removeViewFromDom(_window, place: HTMLElement) {
      windows.delete(place)
    },
  }
  const contents: FunctionalComponent<object, { broken: [] }> = (_props, { emit }) =>
    [...windows.values()].map((draw) => draw(() => emit('broken')))
  contents.emits = ['broken']
  return { delegate, contents }
}

/** Draws a content, and tells if it fails. Its window must close then: it would cover the screen, empty. */
const Guarded = {
  props: ['content', 'place'],
  emits: ['broken'],
  setup(
    { content, place }: { content: () => VNode; place: HTMLElement },
    { emit }: { emit: (event: 'broken') => void },
  ) {
    onErrorCaptured(() => {
      void nextTick(() => {
        if (!place.childElementCount) emit('broken')
      })
    })
    return content
  },
}
