/** A page as JPEG data, with its size in pixels. */
export interface Picture {
  data: Uint8Array<ArrayBuffer>
  width: number
  height: number
}

/** A4 in points. */
const SIZE = '595 842'

/** A document whose A4 pages are pictures: so it has every script and every letter that the phone can draw. */
export function pdfOf(pages: readonly Picture[]): Blob {
  const parts: (string | Uint8Array<ArrayBuffer>)[] = ['%PDF-1.4\n']
  const places: number[] = []
  let length = parts[0]!.length
  const write = (...more: typeof parts) => {
    parts.push(...more)
    for (const part of more) length += part.length
  }
  const object = (head: string, stream?: string | Uint8Array<ArrayBuffer>) => {
    places.push(length)
    write(`${places.length} 0 obj\n<< ${head}${stream ? ` /Length ${stream.length}` : ''} >>\n`)
    if (stream) write('stream\n', stream, '\nendstream\n')
    write('endobj\n')
  }

  // Each page is followed by its picture and by the order to draw it.
  const kids = pages.map((_page, at) => `${3 + 3 * at} 0 R`).join(' ')
  object('/Type /Catalog /Pages 2 0 R')
  object(`/Type /Pages /Kids [${kids}] /Count ${pages.length} /MediaBox [0 0 ${SIZE}]`)
  for (const { data, height, width } of pages) {
    const own = places.length + 1
    object(
      `/Type /Page /Parent 2 0 R /Resources << /XObject << /P ${own + 1} 0 R >> >> /Contents ${own + 2} 0 R`,
    )
    const look = '/ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode'
    object(`/Type /XObject /Subtype /Image /Width ${width} /Height ${height} ${look}`, data)
    object('', `${SIZE.replace(' ', ' 0 0 ')} 0 0 cm /P Do`)
  }
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('')
  const count = places.length + 1
  const start = length
  write(`xref\n0 ${count}\n0000000000 65535 f \n${table}trailer\n<< /Size ${count} /Root 1 0 R >>\n`)
  write(`startxref\n${start}\n%%EOF\n`)
  return new Blob(parts, { type: 'application/pdf' })
}
