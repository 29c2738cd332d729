/** Browsers draw a broken frame for a picture that can't be had. Nothing is better: words beside it tell the same. */
export function hideLostPictures(page: Node): void {
  const follow = ({ target, type }: Event) => {
    if (target instanceof HTMLImageElement) target.style.visibility = type === 'error' ? 'hidden' : ''
  }
  // These events don't rise.
  for (const type of ['error', 'load']) page.addEventListener(type, follow, true)
}
