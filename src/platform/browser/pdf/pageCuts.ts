/** A line of text or a picture, from the top of the document. */
interface Piece {
  top: number
  bottom: number
}

/** Where the pages of a long document begin and end. None goes through a line of text that fits on the next one. */
export function pageCuts(pieces: readonly Piece[], height: number, page: number): Piece[] {
  const pages: Piece[] = []
  let top = 0
  do {
    const end = Math.min(top + page, height)
    const cut = pieces.filter((piece) => piece.top > top && piece.top < end && piece.bottom > end)
    const bottom = Math.min(end, ...cut.map((piece) => piece.top))
    pages.push({ top, bottom })
    top = bottom
  } while (top < height)
  return pages
}
