/** Hides pictures that can't be loaded: browsers would draw a broken frame, and the words beside them say the same. */
export function hideLostPictures(page: Node): void {
  const follow = ({ target, type }: Event) => {
    if (target instanceof HTMLImageElement) target.style.visibility = type === 'error' ? 'hidden' : ''
  }
  // These events don't bubble, so they are caught on their way down.
  for (const type of ['error', 'load']) page.addEventListener(type, follow, true)
}
