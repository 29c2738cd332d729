import DOMPurify from 'dompurify'
import { dataUrlOf } from './dataUrl'
import { pageCuts } from './pageCuts'
import type { Picture } from './pdf'

/** A4, as browsers count it. */
const WIDTH = 794
const HEIGHT = 1123
/** Pixels drawn for each one of the page, so that small print stays readable. */
const SHARPNESS = 2
/** Milliseconds that the pictures in a document may take. */
const PATIENCE = 10_000
/** Letters that XML can't hold, though HTML can: the picture of a page is XML. */
const unprintable = /[^\t\n\r\u0020-\uD7FF\uE000-\uFFFD\u{10000}-\u{10FFFF}]/gu

/** The pages of an HTML document. Whatever it holds, none of its scripts run: neither in the frame nor in the pictures. */
export async function drawPages(html: string): Promise<Picture[]> {
  const frame = document.createElement('iframe')
  frame.setAttribute('sandbox', 'allow-same-origin')
  frame.setAttribute('aria-hidden', 'true')
  frame.style.cssText = `position: fixed; inset-inline-start: -9999px; width: ${WIDTH}px; height: ${HEIGHT}px; border: 0`
  // Comments and odd names, too, would break the picture.
  frame.srcdoc = DOMPurify.sanitize(html, { WHOLE_DOCUMENT: true })
  const isThere = new Promise((resolve) => {
    frame.addEventListener('load', resolve)
    setTimeout(resolve, PATIENCE)
  })
  document.body.append(frame)
  try {
    await isThere
    const page = frame.contentDocument!
    await Promise.all([...page.images].map(embed))
    const height = Math.ceil(page.documentElement.scrollHeight)
    const pieces = [...page.querySelectorAll('body *')].filter((element) => !element.childElementCount)
    const cuts = pageCuts(
      pieces.map((element) => element.getBoundingClientRect()),
      height,
      HEIGHT,
    )
    const picture = await pictureOf(page, height)
    return await Promise.all(cuts.map(({ bottom, top }) => cutOut(picture, top, bottom)))
  } finally {
    frame.remove()
  }
}

/** A drawn document fetches nothing: it has to hold its pictures itself. */
async function embed(image: HTMLImageElement): Promise<void> {
  try {
    const data = await (await fetch(image.src)).blob()
    if (!data.type.startsWith('image/')) throw new Error('No picture')
    image.src = await dataUrlOf(data)
  } catch {
    image.remove()
  }
}

async function pictureOf({ documentElement }: Document, height: number): Promise<HTMLImageElement> {
  // In a picture, Safari would drop the margin above the first line, and cut the pages in the wrong places.
  documentElement.style.display = 'flow-root'
  const size = `width="${WIDTH * SHARPNESS}" height="${height * SHARPNESS}" viewBox="0 0 ${WIDTH} ${height}"`
  const content = new XMLSerializer().serializeToString(documentElement).replace(unprintable, '')
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><foreignObject width="100%" height="100%">${content}</foreignObject></svg>`
  const picture = new Image()
  picture.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`
  await picture.decode()
  return picture
}

async function cutOut(picture: HTMLImageElement, top: number, bottom: number): Promise<Picture> {
  const canvas = document.createElement('canvas')
  const width = (canvas.width = WIDTH * SHARPNESS)
  const height = (canvas.height = HEIGHT * SHARPNESS)
  const paper = canvas.getContext('2d')!
  paper.fillStyle = '#ffffff'
  paper.fillRect(0, 0, width, height)
  const cut = (bottom - top) * SHARPNESS
  paper.drawImage(picture, 0, top * SHARPNESS, width, cut, 0, 0, width, cut)
  const jpeg = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
  if (!jpeg) throw new Error('The page can’t be drawn')
  return { data: new Uint8Array(await jpeg.arrayBuffer()), width, height }
}
