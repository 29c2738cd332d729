import { h, shallowReactive, Teleport, type VNode } from 'vue'

type Modal = Awaited<ReturnType<(typeof import('./overlays'))['modalController']['create']>>

/** Draws what Ionic's windows show within the app, for Ionic's own way needs its frame from the first moment on. */
export function windowContents() {
  const contents = shallowReactive(new Map<HTMLElement, VNode>())
  const delegate: NonNullable<Modal['delegate']> = {
    async attachViewToDom(window, component, props, classes = []) {
      const place = document.createElement('div')
      place.classList.add(...classes)
      window.append(place)
      // By the key it stays the same when a window below it goes.
      contents.set(place, h(Teleport, { key: Symbol(), to: place }, h(component, props)))
      return place
    },
    async removeViewFromDom(_window, place: HTMLElement) {
      contents.delete(place)
    },
  }
  return { delegate, contents: () => [...contents.values()] }
}
